import type { Module } from '@edit/codes/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { PlanformRulerData } from '@edit/document/rulers/PlanformRulerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { Failures } from '@edit/framework/messages/Failures';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import type { Figure } from './Figure';
import { createPaper, paintFigure } from './paintFigure';
import { PlanformCornerView } from './PlanformCornerView';
import { PlanformFrameView } from './PlanformFrameView';
import { PlanformRulerOffsetCommand } from './PlanformRulerOffsetCommand';
import { PlanformMetalText } from './PlanformMetalText';
import { PlanformStage } from './PlanformStage';
import { PlanformText } from './PlanformText';
import { PlanformUpdateCommand } from './PlanformUpdateCommand';

/** Pixels of a stored picture for each mm, and the least and most of one that is looked at. */
const SCALE = 0.3;
const LEAST = 0.03;
const MOST = 0.4;
/** So many steps find the scale at which a drawing fills an area, since its texts don't shrink with it. */
const STEPS = 3;
/** Where the drawing is shown, in px; it leaves a margin, and grows no larger than so. */
const AREA = { width: 640, height: 445 };
const MARGIN = { x: 80, y: 60 };
const LARGEST = { width: 960, height: 540 };
/** What `saveCookie` stores. */
const COOKIE = 'dwDesign';

interface Remembered {
  readonly x: number;
  readonly y: number;
  readonly state: boolean;
}

/** The view from above. It is worked out when its picture is asked for, so edits cost nothing. */
export class PlanformLogic extends DWLogic {
  readonly game = new PlanformStage();
  /** Whether the user looks at the view: otherwise `screenshot` gives a picture only when forced to. */
  drawImage = false;
  private readonly drawing = new Refresh(RefreshStage.LATER, () => this.views.planform?.update());

  private area = { ...AREA, editable: false };
  /** The one frame or post that is shown, until the view is drawn anew. */
  private only: Module | null = null;

  update(): void {
    this.only = null;
    this.redraw();
  }

  private redraw(): void {
    if (this.drawImage) this.drawing.ask();
  }

  clear(): void {
    this.game.clear();
  }

  /**
   * The address of a picture for the view's area, or of one to be stored when forced; none without a screen. A plan
   * with a picture of the user's own has that. An empty picture to be stored becomes a red line, since a save without a
   * picture keeps the old one.
   * @param force also when the user doesn't look at the view
   */
  screenshot(force = false): string | null {
    const { plan } = this;
    if (!(force || this.drawImage) || !plan) return null;
    if (plan.planformUploaded) return plan.planformImage || null;
    const paper = createPaper();
    if (!paper) return null;
    try {
      if (force) this.draw(plan, SCALE, PlanformUpdateCommand.PIXEL);
      else this.drawInArea(plan);
      this.fit();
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
    plan.planformImage = picture;
    plan.planformUploaded = true;
    this.logics.project.invalidateSave();
  }

  /** As large as the area allows, with texts in the size that is read best. */
  private drawInArea(plan: ProjectData): void {
    const { area, game } = this;
    let scale = MOST;
    for (let step = 0; step <= STEPS; step++) {
      this.draw(plan, scale, 1 / scale);
      const [whole, drawing] = [game.content.bounds, game.container.bounds];
      if (!whole || !drawing) return;
      const fitting = (['width', 'height'] as const).map((side) => {
        const texts = whole[side] - scale * drawing[side];
        return (area[side] - texts) / drawing[side];
      });
      scale = MathUtil.clamp(Math.min(...fitting), LEAST, MOST);
    }
  }

  /** @param pixel of the picture for its texts, in mm */
  private draw(plan: ProjectData, scale: number, pixel: number): void {
    new PlanformUpdateCommand(this.game, plan.hostIDs, pixel).execute();
    for (const view of this.game.container.children) view.visible = !this.only || partOf(view) === this.only;
    this.arrange(scale, PlanformText.SIZE * pixel * scale);
  }

  /** Scales the drawing to the picture, with the names of the two sides of the wall at its left. @param size of these */
  private arrange(scale: number, size: number): void {
    const { allView, labelRoomIn, labelRoomOut, lineShape, main } = this.game;
    main.moveTo({ x: 0, y: 0 });
    main.scaleX = main.scaleY = scale;
    const { left = 0, top = 0 } = main.bounds ?? {};
    main.moveTo({ x: -left * scale, y: -top * scale });
    for (const label of [labelRoomIn, labelRoomOut]) {
      label.fontSize = size;
      label.update();
    }
    const middle = main.matrix.apply(allView.matrix.apply({ x: 0, y: -DesignConsts.PLANFORM_FRAME_HEIGHT / 2 })).y;
    const width = Math.max(labelRoomIn.width, labelRoomOut.width);
    const x = -width;
    labelRoomIn.moveTo({ x, y: middle + 0.7 * labelRoomIn.height });
    labelRoomOut.moveTo({ x, y: middle - 0.7 * labelRoomOut.height });
    lineShape.clear();
    const ends = [-0.5, 0.5].map((side) => ({ x: x + side * width, y: middle }));
    if (labelRoomIn.visible) lineShape.line(ends, { width: 1, dash: [5, 5] });
  }

  // --- the drawing in an area of the screen ---

  resize(): void {
    this.resizeView(AREA.width, AREA.height, 'middle');
  }

  /** @param mode "edit" lets the user write texts anew, see `editText` */
  resizeView(width: number, height: number, mode: 'edit' | 'middle'): void {
    this.area = { width, height, editable: mode === 'edit' };
    this.fit();
  }

  /** To be called when a picture in the view has come. */
  completeHandler(): void {
    this.resize();
  }

  private fit(): void {
    const { area, game } = this;
    const { content } = game;
    const { bounds } = content;
    if (!bounds?.width || !bounds.height) return;
    const room = (side: 'width' | 'height', margin: number): number =>
      Math.max(Math.min(area[side], LARGEST[side]) - margin, 1) / bounds[side];
    const scale = Math.min(room('width', MARGIN.x), room('height', MARGIN.y));
    const x = area.width / 2 - scale * (bounds.left + bounds.width / 2);
    const y = area.height / 2 - scale * (bounds.top + bounds.height / 2);
    content.moveTo({ x, y });
    content.scaleX = content.scaleY = scale;
  }

  /**
   * Writes the name of a piece of hardware anew, or that of a side of the wall, in a view that is edited.
   * @param at where it stands in the area
   * @returns whether there is such a text
   */
  editText(at: PointLike, text: string): boolean {
    const { labelRoomIn, labelRoomOut, texts } = this.game;
    const names = texts.children.filter((figure) => figure instanceof PlanformMetalText);
    const open = this.plan?.orderEditable ? names : [];
    const found = [labelRoomIn, labelRoomOut, ...open].find((figure) => figure.isWrittenAt(at));
    if (!this.area.editable || !found) return false;
    if (found.write(text.trim())) this.logics.project.invalidateSave();
    this.redraw();
    return true;
  }

  /** Shows the first of these alone, or everything again. */
  partDisable(parts: readonly Module[] | null): void {
    this.only = parts?.[0] ?? null;
    this.redraw();
  }

  inParts(parts: readonly PartData[], id: string): boolean {
    return parts.some((part) => part.id === id);
  }

  /** What was stored last, if it still counts. */
  getCookie(): Remembered | null {
    try {
      const stored = JSON.parse(StorageUtil.read(COOKIE) ?? 'null') as Remembered | null;
      return stored?.state === true ? stored : null;
    } catch {
      return null; // texts from outside needn't be JSON
    }
  }

  saveCookie(x: number, y: number, state: boolean): void {
    StorageUtil.write(COOKIE, JSON.stringify({ x, y, state }));
  }

  /** Moves a ruler away from what it measures, in mm. */
  changePlanformRulerOffset(ruler: PlanformRulerData, offset: number): void {
    this.execute(new PlanformRulerOffsetCommand(ruler, offset));
  }
}

const partOf = (view: Figure): Module | null =>
  view instanceof PlanformFrameView ? view.frame : view instanceof PlanformCornerView ? view.corner : null;
