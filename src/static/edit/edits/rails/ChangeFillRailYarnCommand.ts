/*
 * Gives the pieces with one index in the screen sashes of a leaf another yarn profile. The pieces
 * come from the base class, are tested through chooseFrom, changed and drawn, and the rail
 * properties are refreshed last.
 */
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { FanType } from '@edit/codes/FanType';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { assign } from '@edit/framework/records/assign';
import { hasOption } from '../parts/OfferedChangeCommand';
import { FillRailChangeCommand } from './FillRailChangeCommand';

/** Changes a piece of a divided insect screen. */
export class ChangeFillRailYarnCommand extends FillRailChangeCommand {
  /** @param railIndex of the piece, from 1 */
  constructor(
    readonly leaf: PartLeafData,
    readonly profile: ProfileYarnData,
    readonly railIndex: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { leaf, logics, profile, railIndex } = this;
    const { label } = profile;
    // The type is passed because railsOf looks only at glazed sashes by default.
    const offered = this.chooseFrom(
      this.railsOf(leaf, railIndex, [FanType.YARN]),
      ({ fan }) => {
        // The options are read from the template of the sash's whole fill, as the piece is only a
        // share of it.
        const template = PartUtil.retrieveFillInFan(fan)?.template as TemplateYarnData | null | undefined;
        return hasOption(template?.optionYarns, profile);
      },
      (rail) => `${this.nameOf(rail)}不包含纱网材质：${label}`,
    );
    // The label is stored beside the profile, so both have to change together.
    for (const rail of offered) assign(rail, { profile, label, yarnInvalid: false });
    this.draw(offered);
    logics.rail.updateProperty();
  }
}
