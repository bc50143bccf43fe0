import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import { PartCode } from '@edit/document/codes/PartCode';
import { LayerUtil } from '@edit/document/parts/LayerUtil';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';

/** Gives a glass another make-up, with its default panes and processing. */
export class GlassSchemeChangeCommand extends DWCommand {
  /** Names the glasses that can't have the make-up. */
  private tips = '';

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
    const { logics, part, schemeNew, useAll } = this;
    if (useAll) {
      const all = this.plan!.partsOf(PartCode.GLASS);
      const offered = all.filter((glass) => glass.temGlass?.optionGlasses?.some(({ id }) => id === schemeNew.id));
      this.tips = all
        .filter((glass) => !offered.includes(glass))
        .map(({ bale }) => `单扇-${bale}，不包含玻璃方案：${schemeNew.label}；\n`)
        .join('');
      for (const glass of offered) this.change(glass);
    } else {
      part.glassInvalidated = false;
      this.change(part);
    }
    this.showTips();
    logics.text.update();
    logics.project.invalidateDesign();
  }

  override processRedo(): void {
    super.processRedo();
    this.showTips();
  }

  private change(glass: PartGlassData): void {
    const { schemeNew } = this;
    const { label, numLayers, thickness } = schemeNew;
    glass.layers = LayerUtil.createDefaults(schemeNew, glass.temGlass!, glass);
    Object.assign(glass, { glass: schemeNew, technics: schemeNew.defaultTechnics, label, thickness, numLayers });
    this.logics.sketch.updateParts(glass);
  }

  private showTips(): void {
    if (this.tips) CVPrompt.show(this.tips);
  }
}
