import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { LayerData } from '@edit/document/fills/LayerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** Changes one pane of a glass, also in all that mullions have divided it into. */
export class GlassChangeCommand extends DWCommand {
  constructor(
    readonly layer: LayerData,
    readonly profileNew: ProfileGlassData,
  ) {
    super();
  }

  override processExecute(): void {
    const { layer, logics, profileNew } = this;
    const pieces = isPart(layer.part, PartCode.GLASS) ? childrenOf(layer.part, PartCode.GLASS) : [];
    const same = pieces.flatMap(({ layers }) => layers?.find(({ index }) => index === layer.index) ?? []);
    for (const each of [layer, ...same]) assign(each, { profile: profileNew, layerInvalidated: false });
    // The first pane is the one that the drawing shows.
    if (layer.index === 1 && layer.part) logics.sketch.updateParts(layer.part, ...pieces);
    logics.text.update();
  }
}
