import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes how a glass is processed. */
export class TechnicsChangeCommand extends DWCommand {
  /** @param invalidate false when the caller marks the plan */
  constructor(
    readonly glass: PartGlassData,
    readonly technicsNew: TechnicsData,
    readonly invalidate = true,
  ) {
    super();
  }

  override processExecute(): void {
    const { glass, invalidate, logics, technicsNew } = this;
    glass.technics = technicsNew;
    glass.technicsInvalidated = false;
    logics.sketch.updateParts(glass);
    logics.text.update();
    if (!invalidate) return;
    logics.project.invalidateDesign();
  }
}
