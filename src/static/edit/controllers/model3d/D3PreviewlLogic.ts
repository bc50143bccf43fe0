import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';

/** The 3D preview of the plan. */
export class D3PreviewlLogic extends DWLogic {
  /** Shows the model that was worked out last. */
  preview(plan: ProjectData | null, quality: 'high' | 'low'): void {
    this.config.sectionQuality = quality;
    const parts = (plan?.model as { parts?: readonly object[] } | null | undefined)?.parts;
    if (!parts?.length) CVAlert.show('提示', '模型数据为空，请重新数据验证！');
    this.logics.notice.displayView(false);
  }

  exit(): void {
    this.logics.notice.displayView(true);
  }

  /** Takes the photo away that the model was placed on. */
  clearBackground(): void {
    this.views.desinger3D?.clearBackground();
  }

  /** Lets go of the model and its textures. */
  free(): void {
    this.views.desinger3D?.free();
  }

  /** Plays the opening of the sashes. */
  playActions(): void {
    this.notBuilt('playActions');
  }

  explode(on: boolean): void {
    this.notBuilt('explode');
  }

  /** Puts the model back to how it was built. */
  resetState(): void {
    this.notBuilt('resetState');
  }

  /** @param address of the published model */
  displaySuccess(ok: boolean, address = ''): void {
    this.notBuilt('displaySuccess');
  }
}
