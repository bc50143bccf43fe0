import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { LayerData } from '@edit/document/parts/LayerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes one pane of a glass. */
export class GlassChangeCommand extends DWCommand {
  /** @param invalidate false when the caller marks the plan */
  constructor(
    readonly layer: LayerData,
    readonly profileNew: ProfileGlassData,
    readonly invalidate = true,
  ) {
    super();
  }

  override processExecute(): void {
    const { invalidate, layer, logics, profileNew } = this;
    layer.profile = profileNew;
    layer.layerInvalidated = false;
    // The first pane is the one that the drawing shows.
    if (layer.index === 1 && layer.part) logics.sketch.updateParts(layer.part);
    logics.text.update();
    if (!invalidate) return;
    logics.project.invalidateDesign();
  }
}
