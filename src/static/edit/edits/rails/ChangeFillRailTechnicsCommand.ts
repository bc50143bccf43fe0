/*
 * Gives the pieces with one index in the glazed sashes of a leaf another technics. The base class
 * collects the pieces, chooseFrom gets them with a test against the options of each piece's own
 * glass, and what it returns is changed and then drawn.
 */
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { assign } from '@edit/framework/records/assign';
import { hasOption } from '../parts/OfferedChangeCommand';
import { FillRailChangeCommand } from './FillRailChangeCommand';

/** Changes how a piece of a divided glass is processed. */
export class ChangeFillRailTechnicsCommand extends FillRailChangeCommand {
  /**
   * @param railIndex of the piece, from 1
   */
  constructor(
    readonly leaf: PartLeafData,
    readonly technics: TechnicsData,
    readonly railIndex: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { leaf, railIndex, technics } = this;
    const offered = this.chooseFrom(
      this.railsOf(leaf, railIndex),
      ({ glass }) => hasOption(glass?.optionTechnicses, technics),
      (rail) => `${this.nameOf(rail)}不包含玻璃工艺：${technics.label}`,
    );
    // The mark goes together with the old technics, or it would stick to the new one.
    for (const rail of offered) assign(rail, { technics, technicsInvalidated: false });
    this.draw(offered);
  }
}
