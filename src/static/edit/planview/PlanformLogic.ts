import type { PlanformRulerData } from '@edit/document/graph/PlanformRulerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { Failures } from '@edit/framework/messages/Failures';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { BitmapUtil } from '@edit/views/base/BitmapUtil';
import { createPaper, paintFigure } from './paintFigure';
import { PlanformRulerOffsetCommand } from './PlanformRulerOffsetCommand';
import { PlanformStage } from './PlanformStage';
import { PlanformUpdateCommand } from './PlanformUpdateCommand';

/** Pixels of the picture for each mm. */
const SCALE = 0.3;
/** Names of the two sides of the wall, in px. */
const ROOM_TEXT = 35;

/** The view from above. It is worked out when its picture is asked for, so edits cost nothing. */
export class PlanformLogic extends DWLogic {
  readonly game = new PlanformStage();
  /** Somebody is looking: else only who insists gets a picture. */
  drawImage = false;
  private readonly drawing = new Refresh(RefreshStage.LATER, () => this.views.planform?.update());

  update(): void {
    if (this.drawImage) this.drawing.ask();
  }

  clear(): void {
    this.game.clear();
  }

  /**
   * The address of a picture for who looks at the view or insists; none without a screen. A plan with a picture of the
   * user's own has that. Who insists gets a red line for an empty one, since a save keeps the old picture without another.
   */
  screenshot(force = false): string | null {
    const { plan } = this;
    if (!(force || this.drawImage) || !plan) return null;
    if (plan.planformUploaded) return plan.planformImage || null;
    const paper = createPaper();
    if (!paper) return null;
    try {
      new PlanformUpdateCommand(this.game, plan.hostIDs).execute();
      this.arrange();
      const picture = paintFigure(this.game.content, paper);
      return picture ?? (force ? BitmapUtil.getBase64Image(250, 10, 0xff0000) : null);
    } catch (error) {
      Failures.report(error, '俯视图生成失败！');
      return null;
    }
  }

  /** Shows the user's own picture from now on. @param picture as a data URL */
  addImage(picture: string): void {
    const { plan } = this;
    if (!plan) return;
    Object.assign(plan, { planformImage: picture, planformUploaded: true });
    this.logics.project.invalidateSave();
  }

  /** Scales the drawing to the picture, with the names of the two sides of the wall at its left. */
  private arrange(): void {
    const { allView, labelRoomIn, labelRoomOut, lineShape, main } = this.game;
    Object.assign(main, { x: 0, y: 0, scaleX: SCALE, scaleY: SCALE });
    const { left = 0, top = 0 } = main.bounds ?? {};
    Object.assign(main, { x: -left * SCALE, y: -top * SCALE });
    for (const label of [labelRoomIn, labelRoomOut]) {
      label.fontSize = ROOM_TEXT;
      label.update();
    }
    const middle = main.matrix.apply(allView.matrix.apply({ x: 0, y: -DesignConsts.PLANFORM_FRAME_HEIGHT / 2 })).y;
    const width = Math.max(labelRoomIn.width, labelRoomOut.width);
    const x = -width;
    Object.assign(labelRoomIn, { x, y: middle + 0.7 * labelRoomIn.height });
    Object.assign(labelRoomOut, { x, y: middle - 0.7 * labelRoomOut.height });
    lineShape.clear();
    const ends = [-0.5, 0.5].map((side) => ({ x: x + side * width, y: middle }));
    if (labelRoomIn.visible) lineShape.line(ends, { width: 1, dash: [5, 5] });
  }

  /** Moves a ruler away from what it measures, in mm. */
  changePlanformRulerOffset(ruler: PlanformRulerData, offset: number): void {
    this.execute(new PlanformRulerOffsetCommand(ruler, offset));
  }
}
