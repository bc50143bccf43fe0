import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { OutlineDraft } from '@edit/tools/drawing/OutlineDraft';
import { REFUSED } from '@edit/tools/drawing/REFUSED';
import { CanvasMode, type ModeSteps } from '@edit/views/pointer/CanvasMode';
import { Drag, type Press } from '@edit/views/pointer/Drag';
import { sizeText } from '@edit/views/rulers/EdgeSpan';

const { SKETCH_H, SKETCH_W } = DesignConsts;
const INK = 0x333333;
/** So near to the first corner a release closes the outline, in pixels. */
const CLOSING = 12;
/** Of the angles, from their corner, in mm. */
const ANGLE_AWAY = 100;
/** Of a length's label, for the pointer, in pixels. */
const LABEL = 20;
/** Between the two clicks of a double click, in ms. */
const DOUBLE = 300;

/** Drawing the outline of a frame by hand, corner by corner. */
export class FrameFreeLogic extends DWLogic {
  /** The outline drawn last, until a frame has taken it. */
  drawShape: Shape2D | null = null;
  private readonly draft = new OutlineDraft();
  private mode: CanvasMode | null = null;
  private scheme: SchemeFrameData | null = null;
  private lastClick = { side: 0, time: -Infinity };

  get drawing(): boolean {
    return this.mode !== null;
  }

  drawFreeStart(scheme: SchemeFrameData): void {
    if (this.drawing) return;
    const start = { label: '确定', callback: () => this.start(scheme) };
    CVAlert.show('提示', '是否进入绘图模式？', null, { label: '取消', callback: null }, start);
  }

  private start(scheme: SchemeFrameData): void {
    this.begin(scheme, {
      hover: (_hit, at) => this.show(this.snap(at)),
      press: (press, _hit, at) => this.press(press, at),
      rightClick: () => this.stepBack(),
    });
    this.logics.design.displayView(this.views.drawView, true);
    CVPrompt.show('请在画布上绘制多边形框。');
  }

  /** Lets the user draw the frame as a rectangle, from one corner to the opposite one. A click ends it. */
  drawRectStart(scheme: SchemeFrameData): void {
    if (this.drawing) return;
    this.begin(scheme, { press: (press, _hit, at) => this.pressRect(press, at) });
    CVPrompt.show('请在画布上绘制矩形框。');
  }

  drawRectEnd(): void {
    this.drawFreeEnd();
  }

  private begin(scheme: SchemeFrameData, steps: ModeSteps): void {
    this.scheme = scheme;
    this.draft.clear();
    this.mode = CanvasMode.start({ ...steps, end: () => this.leave() });
    this.logics.sketch.drawBoard(true, { dim: true });
  }

  /** @param shape the closed outline, if there is one */
  drawFreeEnd(shape: Shape2D | null = null): void {
    this.mode?.end();
    this.drawShape = shape;
    const { plan, scheme } = this;
    if (!shape || !scheme) return;
    if (plan?.frameAdded) this.logics.addOption.displayView(true, scheme, 'frame');
    else this.logics.frame.addFirst(scheme, shape);
  }

  /** A frame has been added, and has taken the outline if there was one. */
  frameAdded(): void {
    this.drawShape = null;
  }

  private leave(): void {
    this.mode = null;
    this.draft.clear();
    this.logics.assist.clearAssist();
    this.logics.sketch.drawBoard(false);
    for (const panel of [this.views.drawView, this.views.frameFreeChange]) this.logics.design.displayView(panel, false);
    this.views.navigator?.cleanSelected();
  }

  /** Starts the outline again. */
  drawCancel(): void {
    this.draft.clear();
    this.show();
  }

  /** Takes the last corner back. @returns false when there is none */
  stepBack(): boolean {
    const isDone = this.draft.stepBack();
    this.show();
    return isDone;
  }

  /** Gives the last side another length, in mm, and angle, in degrees. */
  changeDrawLines(length: number, angle: number): void {
    const refusal = this.draft.changeLastSide(length, angle);
    if (refusal) CVPrompt.show(refusal);
    this.show();
  }

  // --- the pointer ---

  /** @param from the first corner, while it is pressed */
  private snap(at: PointLike, from: Point | null = null): Point {
    const points = from ? [from] : this.draft.points;
    const targets = points.length ? { edges: [], points, drawn: true } : undefined;
    return this.logics.assist.nearest(at, targets, { lockAngle: true, origin: points.at(-1) });
  }

  /** The first corner is where the pointer is pressed, each other where it is released. */
  private press(press: Press, at: Point): void {
    const side = this.findSide(at);
    if (side) return Drag.start(press, { click: () => this.clickSide(side) });
    const from = this.draft.points.length ? null : at;
    Drag.start(press, {
      show: (_way, place) => this.show(this.snap(place, from), from),
      end: () => this.show(),
      click: () => this.release(from, from ?? this.snap(at)),
      drop: (_way, place) => this.release(from, this.snap(place, from)),
    });
  }

  private release(from: Point | null, at: Point): void {
    const { draft } = this;
    if (from) draft.add(from);
    const closes = draft.closes(at, CLOSING * this.logics.assist.pixel);
    const refusal = closes ? draft.refuseClosing() : draft.refuse(at);
    if (refusal) CVPrompt.show(refusal);
    if (refusal !== null) return this.show();
    if (at.x < 0 || at.y < 0 || at.x > SKETCH_W || at.y > SKETCH_H) return this.drawFreeEnd();
    if (closes) return this.drawFreeEnd(draft.shape);
    draft.add(at);
    this.show();
  }

  private pressRect(press: Press, from: Point): void {
    const { draft } = this;
    Drag.start(press, {
      show: (_way, at) => this.showRect(from, at),
      end: () => this.drawCancel(),
      click: () => this.drawRectEnd(),
      drop: (_way, at) => void (draft.span(from, at) ? this.drawFreeEnd(draft.shape) : this.drawCancel()),
    });
  }

  /** The side whose length is there, counted from 1. */
  private findSide(at: PointLike): number {
    const { points } = this.draft;
    const reach = LABEL * this.logics.assist.pixel;
    const isAt = (to: Point, i: number): boolean =>
      i > 0 && Point.distance(Point.interpolate(points[i - 1]!, to, 0.5), at) < reach;
    return Math.max(points.findIndex(isAt), 0);
  }

  private clickSide(side: number): void {
    const { lastClick } = this;
    const time = performance.now();
    this.lastClick = { side, time };
    if (lastClick.side !== side || time - lastClick.time > DOUBLE) return;
    if (side !== this.draft.points.length - 1) return void CVPrompt.show('只能修改最后一段的尺寸！');
    this.views.frameFreeChange?.setData(this.draft.lastSide);
    this.logics.design.displayView(this.views.frameFreeChange, true);
  }

  // --- what is shown ---

  /** @param pointer where the next corner would be @param from the first corner, while it is pressed */
  private show(pointer: Point | null = null, from: Point | null = null): void {
    const { draft, views } = this;
    const guides = views.sketch?.asist.lines;
    if (!guides) return;
    if (!pointer) guides.clear();
    const points = from ? [from] : draft.points;
    if (points.length > 1) guides.trace(points, { color: INK, width: 3 });
    points.forEach((point, i) => {
      guides.dot(point, undefined, i ? 5 : CLOSING / 2);
      if (i) this.showLength(points[i - 1]!, point);
      if (i > 1) this.showAngle(points[i - 1]!, points[i - 2]!, point);
    });
    const last = points.at(-1);
    if (!last || !pointer) return;
    const color = from || draft.isClear(pointer) ? undefined : REFUSED;
    guides.trace([last, pointer], { width: 3, ...(color && { color }) });
    this.showLength(last, pointer, color);
    const before = points.at(-2) ?? { x: pointer.x, y: last.y };
    this.showAngle(last, before, pointer, color);
  }

  private showRect(from: PointLike, to: PointLike): void {
    const { draft, views } = this;
    const guides = views.sketch?.asist.lines;
    guides?.clear();
    if (!draft.span(from, to)) return;
    const [first, second, third] = draft.points;
    guides?.trace(draft.points, { width: 3, closed: true });
    this.showLength(first!, second!);
    this.showLength(second!, third!);
  }

  private showLength(a: PointLike, b: PointLike, color?: number): void {
    const length = Point.distance(a, b);
    if (length) this.views.sketch?.asist.lines.tell(sizeText(length), Point.interpolate(a, b, 0.5), color);
  }

  /** Between the two directions. */
  private showAngle(corner: PointLike, a: PointLike, b: PointLike, color?: number): void {
    const [u, v] = [a, b].map((end) => Point2DUtil.offset({ x: 0, y: 0 }, Point2DUtil.angle(corner, end), 1));
    const middle = Math.atan2(u!.y + v!.y, u!.x + v!.x);
    const angle = OutlineDraft.angleAt(corner, a, b);
    if (angle) this.views.sketch?.asist.lines.tell(`${angle}°`, Point2DUtil.offset(corner, middle, ANGLE_AWAY), color);
  }
}
