import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { hasOption, OfferedChangeCommand } from '../parts/OfferedChangeCommand';
import { GlassSchemeUtil } from './GlassSchemeUtil';

/** Gives a glass another make-up, with its default panes and processing. */
export class GlassSchemeChangeCommand extends OfferedChangeCommand {
  /** @param useAll also for every other glass of the plan that is offered the make-up */
  constructor(
    readonly part: PartGlassData,
    readonly schemeNew: SchemeGlassData,
    readonly useAll = false,
  ) {
    super();
  }

  override get available(): boolean {
    return this.useAll || this.part.temGlass !== null;
  }

  override processExecute(): void {
    const { logics, part, plan, schemeNew, useAll } = this;
    if (useAll) {
      const offered = this.chooseFrom(
        plan!.partsOf(PartCode.GLASS),
        ({ temGlass }) => hasOption(temGlass?.optionGlasses, schemeNew),
        ({ bale }) => `单扇-${bale}，不包含玻璃方案：${schemeNew.label}`,
      );
      for (const glass of offered) if (!GlassSchemeUtil.hasIt(glass, schemeNew)) this.change(glass);
    } else {
      part.glassInvalidated = false;
      this.change(part);
    }
    logics.text.update();
    logics.glass.updateLayers();
  }

  private change(glass: PartGlassData): void {
    GlassSchemeUtil.applyTo(glass, this.schemeNew);
    this.logics.sketch.updateParts(glass);
  }
}
