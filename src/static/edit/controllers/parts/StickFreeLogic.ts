import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { REFUSED } from '@edit/tools/drawing/REFUSED';
import { StickPathDraft } from '@edit/tools/drawing/StickPathDraft';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';
import { Drag, type Press } from '@edit/views/pointer/Drag';

/** Within this distance a point jumps onto a side, in pixels. */
const REACH = 40;

/** Drawing mullions freely, point by point, from one side of an opening to another. */
export class StickFreeLogic extends DWLogic {
  private draft: StickPathDraft | null = null;
  private mode: CanvasMode | null = null;
  /** When the design was last looked at. */
  private seen = 0;

  get drawing(): boolean {
    return this.mode !== null;
  }

  drawStickStart(scheme: SchemeStickData): void {
    const { logics, plan, views } = this;
    if (this.drawing || !plan) return;
    logics.select.disselect();
    this.draft = new StickPathDraft(plan);
    this.seen = plan.changes.now;
    this.mode = CanvasMode.start({
      hover: (_hit, at) => this.show(this.snap(at)),
      press: (press, _hit, at) => this.press(press, at, scheme),
      rightClick: () => this.stepBack(),
      end: () => this.leave(),
    });
    logics.sketch.drawBoard(true);
    logics.design.displayView(views.freeStick, true);
  }

  drawStickEnd(): void {
    this.mode?.end();
  }

  private leave(): void {
    this.mode = this.draft = null;
    this.logics.assist.clearAssist();
    this.logics.sketch.drawBoard(false);
    this.logics.design.displayView(this.views.freeStick, false);
    this.views.navigator?.cleanSelected();
  }

  /** Takes every drawn point away. */
  clear(): void {
    this.draft?.clear();
    this.show();
  }

  /** Takes the last point back. @returns false when there is none */
  stepBack(): boolean {
    const isDone = this.draft?.stepBack() ?? false;
    this.show();
    return isDone;
  }

  private snap(at: PointLike): Point {
    const { draft, plan } = this;
    if (!draft || !plan) return new Point(at.x, at.y);
    // Sides that the points lie on may be gone with an edit.
    if (plan.changes.now !== this.seen) draft.clear();
    this.seen = plan.changes.now;
    const { edges, points } = draft;
    const frame = plan.frames.find(({ bounds }) => bounds?.contains(at.x, at.y))?.bounds ?? null;
    const { left: x = 0, top: y = 0 } = frame ?? {};
    const targets = { edges, points: [...plan.vertexes.toArray(), ...points] };
    return this.logics.assist.nearest(at, targets, { origin: { x, y } }, REACH, frame);
  }

  /** The first point is where the pointer is pressed, each other where it is released. Beside the openings it pans. */
  private press(press: Press, at: Point, scheme: SchemeStickData): void {
    const from = this.draft?.points.length ? null : this.snap(at);
    if (from && !this.draft?.canAdd(from)) return;
    const release = (to: Point | null): void => {
      const { draft } = this;
      if (!draft) return;
      if (from) draft.add(from);
      if (to && draft.canAdd(to) && draft.add(to)) this.complete(draft, scheme);
      else this.show();
    };
    Drag.start(press, {
      show: (_way, place) => this.show(this.snap(place), from),
      end: () => this.show(),
      click: () => release(from ? null : this.snap(at)),
      drop: (_way, place) => release(this.snap(place)),
    });
  }

  private complete(draft: StickPathDraft, scheme: SchemeStickData): void {
    const refusal = draft.refuse(scheme);
    const command = refusal ? null : draft.createCommand(scheme);
    this.drawStickEnd();
    if (refusal) CVPrompt.show(refusal);
    if (command) this.execute(command);
  }

  /** @param pointer where the next point would be @param from the first point, while it is pressed */
  private show(pointer: Point | null = null, from: Point | null = null): void {
    const guides = this.views.sketch?.asist.lines;
    const { draft } = this;
    if (!guides || !draft) return;
    if (!pointer) guides.clear();
    const points = from ? [from] : draft.points;
    const color = !pointer || from || draft.canAdd(pointer) ? undefined : REFUSED;
    for (const point of points) guides.dot(point, undefined, 5);
    const path = pointer ? [...points, pointer] : points;
    if (points.length && path.length > 1) guides.trace(path, { width: 3, ...(color && { color }) });
  }
}
