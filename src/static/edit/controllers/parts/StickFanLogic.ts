import type { Container, FederatedPointerEvent } from 'pixi.js';
import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { StickShape } from '@edit/codes/StickShape';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { StickFanUtil } from '@edit/document/sashBars/StickFanUtil';
import { StickFanAddCommand } from '@edit/edits/sashBars/StickFanAddCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { SashBarPlaceUtil } from '@edit/tools/drawing/SashBarPlaceUtil';
import { sizeText } from '@edit/views/rulers/EdgeSpan';
import type { StickFanLeafContent } from '@edit/views/sashBars/StickFanLeafContent';

/** The pane under the pointer, and where the mullion would run. */
interface Aim {
  readonly pane: AreaStickFanData;
  readonly fan: PartFanData;
  readonly at: Point;
}

/** How near the pointer comes to a place that it snaps to, in pixels. */
const REACH = 20;
const DOT = 10;
const QUARTERS = 0x00ff00;
const THIRDS = 0x00ffff;
const GUIDE = 0x333333;

/** Drawing mullions inside a sash, in the view that shows the sashes of a leaf apart. */
export class StickFanLogic extends DWLogic {
  /** The design being added; none while nothing is. */
  private scheme: SchemeStickFanData | null = null;
  private readonly areas = new Refresh(RefreshStage.PARTS, () => {
    if (this.sketch?.data) this.sketch.showAreas();
  });
  private readonly handlers: Readonly<Record<string, (event: FederatedPointerEvent) => void>> = {
    pointermove: (event) => this.showGuides(this.aimAt(event)),
    click: (event) => this.add(this.aimAt(event)),
    tap: (event) => this.add(this.aimAt(event)),
    rightclick: () => this.addCancel(),
  };

  private get sketch(): StickFanLeafContent | undefined {
    return this.views.sticnFan?.leafView.sketch;
  }

  get adding(): boolean {
    return this.scheme !== null;
  }

  /** Shows the sashes of a leaf apart, or puts them back. */
  displayView(show: boolean, leaf: PartLeafData | null = null): void {
    const { sticnFan: panel } = this.views;
    if (!panel) return;
    this.addCancel();
    panel.leafView.stop();
    if (show && leaf) panel.leafView.play(leaf);
    this.logics.design.displayView(panel, show && leaf !== null);
  }

  /** Lets the user place mullions of a design, one click each. */
  addFanStick(scheme: SchemeStickFanData): void {
    const { sketch } = this;
    if (!sketch) return;
    if (!this.adding) for (const [type, handler] of Object.entries(this.handlers)) sketch.on(type, handler);
    this.scheme = scheme;
    this.takePointer(sketch, true);
  }

  /** Ends the tool. */
  addCancel(): void {
    const { sketch } = this;
    if (!sketch || !this.adding) return;
    this.scheme = null;
    for (const [type, handler] of Object.entries(this.handlers)) sketch.off(type, handler);
    this.takePointer(sketch, false);
    sketch.assist.clear();
  }

  /** While a mullion is placed, the panes take the pointer instead of what is drawn in them. */
  private takePointer({ assist, content, coord, interact }: StickFanLeafContent, placing: boolean): void {
    content.eventMode = placing ? 'none' : 'passive';
    interact.eventMode = placing ? 'static' : 'none';
    coord.visible = assist.visible = placing;
  }

  /** Shows the area of a pane in the view, unless it is there. */
  addArea(view: object): void {
    const { interact } = this.sketch ?? {};
    if (interact && (view as Container).parent !== interact) interact.addChild(view as Container);
  }

  removeArea(view: object): void {
    const { interact } = this.sketch ?? {};
    if (interact && (view as Container).parent === interact) interact.removeChild(view as Container);
  }

  /** After an edit of the mullions inside sashes; undo and redo ask again by themselves. */
  updateAreas(): void {
    this.areas.ask();
  }

  private get axis(): 'x' | 'y' {
    return this.scheme?.shape === StickShape.HORIZONTAL ? 'y' : 'x';
  }

  /** What a click at the pointer would divide. */
  private aimAt(event: FederatedPointerEvent): Aim | null {
    const { axis, sketch } = this;
    if (!sketch) return null;
    const pointer = event.getLocalPosition(sketch);
    for (const fan of sketch.fans) {
      const corner = sketch.placeOf(fan);
      const inFan = new Point(Math.round(pointer.x - corner.x), Math.round(pointer.y - corner.y));
      const at = StickFanUtil.pointL2G(inFan, fan);
      const panes = (fan.areaStickFan?.children ?? [fan.areaStickFan]) as readonly (AreaStickFanData | null)[];
      const pane = panes.find((each) => each && Shape2DUtil.nexusPoint(each.shape, at, DesignConsts.ACCURACY) === 1);
      if (!pane) continue;
      const places = SashBarPlaceUtil.findPlaces(pane, axis);
      return { pane, fan, at: SashBarPlaceUtil.snap(at, places, axis, REACH * sketch.inverseScale) };
    }
    return null;
  }

  private showGuides(aim: Aim | null): void {
    const { axis, sketch } = this;
    if (!sketch) return;
    const { assist, coord, inverseScale } = sketch;
    assist.clear();
    coord.visible = aim !== null;
    if (!aim) return;
    const corner = sketch.placeOf(aim.fan);
    const shown = (point: PointLike): Point => {
      const { x, y } = StickFanUtil.pointG2L(new Point(point.x, point.y), aim.fan);
      return new Point(x + corner.x, y + corner.y);
    };
    for (const { parts, point } of SashBarPlaceUtil.findPlaces(aim.pane, axis)) {
      const { x, y } = shown(point);
      if (parts) assist.circle(x, y, DOT).fill(parts === 4 ? QUARTERS : THIRDS);
    }
    const { x, y } = shown(aim.at);
    const line =
      axis === 'y' ? assist.moveTo(0, y).lineTo(sketch.width, y) : assist.moveTo(x, 0).lineTo(x, sketch.height);
    line.stroke({ width: inverseScale, color: GUIDE });
    coord.text = sizeText(axis === 'y' ? y - corner.y : x - corner.x);
    coord.position.set(x, y);
    coord.scale.set(inverseScale);
  }

  private add(aim: Aim | null): void {
    const { axis, scheme } = this;
    const ends = aim && SashBarPlaceUtil.findEnds(aim.pane, aim.at, axis);
    if (scheme && ends) this.execute(new StickFanAddCommand(scheme, aim.pane, ends));
  }
}
