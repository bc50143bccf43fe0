import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { StickAddAllCommand } from '@edit/edits/mullions/StickAddAllCommand';
import { StickDelCommand } from '@edit/edits/mullions/StickDelCommand';
import { StickEquipartitionAddCommand } from '@edit/edits/mullions/StickEquipartitionAddCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { LeafFitUtil } from '@edit/tools/drawing/LeafFitUtil';
import { REFUSED } from '@edit/tools/drawing/REFUSED';
import { type Stroke, StickStrokeUtil } from '@edit/tools/drawing/StickStrokeUtil';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';
import { Drag, type Press } from '@edit/views/pointer/Drag';

/** How far beside its frame a stroke may begin, in pixels. Farther away it moves the view. */
const BESIDE = 40;

/** Says that the pointer has to be pressed: since the line follows it before, a click seems to be enough. */
const tellHow = (): void => void CVPrompt.show('请按住并沿中梃方向划过分格');

/** Tells the user why a press did nothing. An opening sash isn't divided. @param shown what is drawn there */
function refuse(shown: unknown): void {
  if (LeafFitUtil.findArea(shown, null) === null) CVPrompt.show('该分格已有开扇，请先删除！');
  else tellHow();
}

const isOpening = (shown: unknown): boolean => LeafFitUtil.findArea(shown, null) !== undefined;

/** Of the opening that something is shown in. */
function cornerOf(shown: unknown): PointLike {
  const { left: x = 0, top: y = 0 } = LeafFitUtil.findArea(shown, null)?.bounds ?? {};
  return { x, y };
}

/** Drawing mullions. */
export class StickLogic extends DWLogic {
  private mode: CanvasMode | null = null;
  /** The design whose number is asked for. */
  private equal: SchemeStickData | null = null;

  /** Lets the user draw mullions of a design across the openings that they divide. */
  addStick(scheme: SchemeStickData): void {
    this.addCancel();
    if (scheme.part?.shape === 'free') return this.logics.stickFree.drawStickStart(scheme);
    const axes = scheme.part?.shape === 'line_h' ? 'y' : 'x';
    this.logics.select.disselect();
    this.mode = CanvasMode.start({
      brief: true,
      hover: ({ data }, at) => {
        const place = this.logics.assist.nearest(at, undefined, { axes, origin: cornerOf(data) });
        if (data instanceof AreaData) this.logics.assist.tellSides(data.bounds, place, axes);
      },
      press: (press, { data }, at) => {
        if (isOpening(data) || this.isAtFrame(at)) this.draw(press, scheme, at, data);
      },
      click: ({ data }) => isOpening(data),
      end: () => this.endAdding(),
    });
    tellHow();
  }

  private isAtFrame({ x, y }: Point): boolean {
    const reach = BESIDE * this.logics.assist.pixel;
    const isNear = ({ bottom, left, right, top }: Rectangle): boolean =>
      x > left - reach && x < right + reach && y > top - reach && y < bottom + reach;
    return this.plan?.frames.some(({ bounds, disabled }) => !disabled && bounds && isNear(bounds)) ?? false;
  }

  /** @param shown what is drawn where the stroke begins */
  private draw(press: Press, scheme: SchemeStickData, from: Point, shown: unknown): void {
    const { assist } = this.logics;
    const axes = scheme.part?.shape === 'line_h' ? 'y' : 'x';
    const origin = cornerOf(shown);
    const strokeTo = (at: Point): Stroke | null => StickStrokeUtil.findStroke(scheme, from, at);
    let last: Stroke | null = null;
    Drag.start(press, {
      show: (_way, at) => {
        last = strokeTo(assist.nearest(at, undefined, { axes, origin }));
        if (last) this.preview(last, scheme);
      },
      end: () => assist.clearAssist(),
      click: () => isOpening(shown) && refuse(shown),
      drop: () => {
        const command = last && new StickAddAllCommand(last.line, last.ends, scheme);
        if (command?.available) this.execute(command);
        else refuse(shown);
      },
    });
  }

  /** The mullions that a release would add, and how wide the openings beside them get. */
  private preview({ ends, line }: Stroke, scheme: SchemeStickData): void {
    for (const { area, ep, sp } of StickUtil.findCrossings(line, ends, scheme)) {
      this.views.sketch?.asist.lines.trace([sp, ep], { width: 4 });
      const axis = scheme.part?.shape === 'line_h' ? 'y' : 'x';
      this.logics.assist.tellSides(area.bounds, Point.interpolate(sp, ep, 0.5), axis);
    }
  }

  private endAdding(): void {
    this.logics.assist.clearAssist();
    this.views.navigator?.cleanSelected();
  }

  /** Asks how many mullions shall divide an opening equally. */
  addEquipartition(scheme: SchemeStickData): void {
    this.addCancel();
    const { shape } = scheme.part ?? {};
    if (shape !== 'line_h' && shape !== 'line_v') return;
    this.equal = scheme;
    const { stickEquipartition: panel } = this.views;
    panel?.resetView();
    this.logics.design.displayView(panel, true);
  }

  /** Lets the user choose the openings, one click each. */
  addEquipartitionSubmit(count: number): void {
    const scheme = this.equal;
    this.addEquipartitionCancel();
    if (!scheme) return;
    this.logics.select.disselect();
    this.mode = CanvasMode.start({
      brief: true,
      hover: ({ data }) => this.previewEqual(data, scheme, count),
      click: ({ data }) => {
        if (!(data instanceof AreaData)) return false;
        if (AreaUtil.isRectangle(data)) this.execute(new StickEquipartitionAddCommand(scheme, data, count));
        this.logics.assist.clearAssist();
        return true;
      },
      end: () => this.endAdding(),
    });
  }

  private previewEqual(data: unknown, scheme: SchemeStickData, count: number): void {
    const guides = this.views.sketch?.asist.lines;
    guides?.clear();
    if (!guides || !(data instanceof AreaData)) return;
    const { bottom, height, left, right, top, width } = data.bounds;
    if (!AreaUtil.isRectangle(data)) return guides.trace(data.shapePoints, { color: REFUSED, closed: true, fill: 0.1 });
    for (let i = 1; i <= count; i++) {
      const [x, y] = [left + (i * width) / (count + 1), top + (i * height) / (count + 1)];
      const level = scheme.part!.shape === 'line_h';
      const ends = level
        ? [
            { x: left, y },
            { x: right, y },
          ]
        : [
            { x, y: top },
            { x, y: bottom },
          ];
      guides.trace(ends, { width: 4 });
    }
  }

  addEquipartitionCancel(): void {
    this.logics.design.displayView(this.views.stickEquipartition, false);
  }

  /** Ends whatever the user is about to place. */
  addCancel(): void {
    this.mode?.end();
    this.mode = null;
    this.logics.stickFree.drawStickEnd();
  }

  /** @param stick by default the selected one */
  delStick(stick: PartStickData | null = null): void {
    const chosen = stick ?? this.logics.select.currSelected[0];
    if (isPart(chosen, PartCode.STICK)) this.execute(new StickDelCommand(chosen));
  }
}
