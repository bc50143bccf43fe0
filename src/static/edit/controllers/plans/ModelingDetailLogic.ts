import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** One model of the window library in 3D. */
export class ModelingDetailLogic extends DWLogic {
  // What the panel shows turns and moves by itself: entering and leaving the mode changes nothing here.
  preview(): void {}

  exit(): void {}

  /** @param modeling the model to show; one that was never published has nothing to be seen */
  displayView(visible: boolean, modeling: ModelingData | null = null): void {
    if (visible && !modeling?.glb) return;
    const go = (): void => {
      const { design } = this.logics;
      const { modelingDetail } = this.views;
      design.switchMode(visible ? 'modeling' : 'editor');
      modelingDetail?.setData(visible ? modeling : null);
      design.displayView(modelingDetail, visible);
    };
    if (visible) this.views.whenThere('modelingDetail', go);
    else go();
  }
}
