import type { PlanformRulerData } from '@edit/document/graph/PlanformRulerData';
import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Failures } from '@edit/framework/messages/Failures';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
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
  private isStale = true;
  private hostIDs: readonly string[] = [];

  /** @param hostIDs frames and posts that the picture is made for; left out, those of the plan */
  update(hostIDs: readonly string[] = this.plan?.hostIDs ?? []): void {
    this.hostIDs = hostIDs;
    this.isStale = true;
  }

  clear(): void {
    this.game.clear();
    this.isStale = true;
  }

  /** The view from above as a PNG data URL. There is none without a screen, and of an empty plan. */
  screenshot(force = false): string | null {
    const { plan } = this;
    // The user's own picture is on the server, and stays what it is.
    if (!(force || this.drawImage) || !plan || plan.planformUploaded) return null;
    const paper = createPaper();
    if (!paper) return null;
    try {
      if (this.isStale) new PlanformUpdateCommand(this.game, this.hostIDs).execute();
      this.isStale = false;
      this.arrange();
      return paintFigure(this.game.content, paper);
    } catch (error) {
      Failures.report(error, '俯视图生成失败！');
      return null;
    }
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

  /** Shows only the drawing of this part, or everything again. */
  partDisable(part: PartData | null): void {
    this.game.showOnly(part);
  }

  /** Moves a ruler away from what it measures, in mm. */
  changePlanformRulerOffset(ruler: PlanformRulerData, offset: number): void {
    this.execute(new PlanformRulerOffsetCommand(ruler, offset));
  }
}
