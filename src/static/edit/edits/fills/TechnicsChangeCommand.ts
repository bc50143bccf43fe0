/*
 * Writes one shared processing record to a glass and its child panes, then passes the same list to
 * the sketch before the texts are updated.
 */
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** Changes how a glass is processed, with all that mullions have divided it into. */
export class TechnicsChangeCommand extends DWCommand {
  constructor(
    readonly glass: PartGlassData,
    readonly technicsNew: TechnicsData,
  ) {
    super();
  }

  override processExecute(): void {
    const { glass, logics, technicsNew } = this;
    const pieces = [glass, ...childrenOf(glass, PartCode.GLASS)];
    // The flag is cleared along with the new value, or a pane would still count as invalidated
    // despite its fresh record.
    for (const each of pieces) assign(each, { technics: technicsNew, technicsInvalidated: false });
    logics.sketch.updateParts(...pieces);
    logics.text.update();
  }
}
