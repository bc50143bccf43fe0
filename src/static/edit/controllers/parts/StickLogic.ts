import type { SchemeStickData } from '@edit/catalog/resources/SchemeStickData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { AreaData } from '@edit/document/graph/AreaData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Point, PointLike } from '@edit/geometry/plane/Point';
import { StickEquipartitionAddCommand } from '@edit/structure/StickEquipartitionAddCommand';
import { LeafFitUtil } from '@edit/tools/drawing/LeafFitUtil';
import { type Crossing, type Stroke, StickStrokeUtil } from '@edit/tools/drawing/StickStrokeUtil';
import { CanvasMode } from '@edit/views/base/CanvasMode';
import { Drag, type Press } from '@edit/views/base/Drag';

const REFUSED = 0xff3300;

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
    this.mode = CanvasMode.start({
      hover: (_hit, at) => void this.logics.assist.nearest(at, undefined, { axes }),
      press: (press, { data }, at) => {
        if (LeafFitUtil.findArea(data, null) !== undefined) this.draw(press, scheme, at);
      },
      end: () => this.endAdding(),
    });
  }

  private draw(press: Press, scheme: SchemeStickData, from: Point): void {
    const { assist } = this.logics;
    const axes = scheme.part?.shape === 'line_h' ? 'y' : 'x';
    const strokeTo = (at: Point): Stroke | null => StickStrokeUtil.findStroke(scheme, from, at);
    let last: Stroke | null = null;
    Drag.start(press, {
      show: (_way, at) => {
        last = strokeTo(assist.nearest(at, undefined, { axes }));
        if (last) this.preview(StickStrokeUtil.findCrossings(last, scheme));
      },
      end: () => assist.clearAssist(),
      drop: () => {
        const command = last && StickStrokeUtil.createCommand(last, scheme);
        if (command) this.execute(command);
      },
    });
  }

  /** The mullions that a release would add, and how wide the openings beside them get. */
  private preview(crossings: readonly Crossing[]): void {
    const guides = this.views.sketch?.asist.lines;
    for (const { cmd, ep, sp } of crossings) {
      guides?.trace([sp, ep], { width: 4 });
      const { bottom, left, right, top } = cmd.area.bounds;
      const [x, y] = [(sp.x + ep.x) / 2, (sp.y + ep.y) / 2];
      const tell = (size: number, at: PointLike): void => guides?.tell(String(Math.round(size)), at);
      if (sp.x === ep.x) {
        tell(x - left, { x: (x + left) / 2, y });
        tell(right - x, { x: (x + right) / 2, y });
      } else if (sp.y === ep.y) {
        tell(y - top, { x, y: (y + top) / 2 });
        tell(bottom - y, { x, y: (y + bottom) / 2 });
      }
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
    this.mode = CanvasMode.start({
      hover: ({ data }) => this.previewEqual(data, scheme, count),
      click: ({ data }) => {
        if (!(data instanceof AreaData)) return this.addCancel();
        if (AreaUtil.isRectangle(data)) this.execute(new StickEquipartitionAddCommand(scheme, data, count));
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
    this.notBuilt('delStick');
  }
}
