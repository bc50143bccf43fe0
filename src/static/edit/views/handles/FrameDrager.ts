import type { FederatedPointerEvent } from 'pixi.js';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { isArc } from '@edit/document/graph/kinds';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { WallData } from '@edit/document/walls/WallData';
import { assign } from '@edit/framework/records/assign';
import type { DragHandles, SideName } from '@edit/framework/registries/SketchCanvas';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { H5Sprite } from '../canvas/H5Sprite';
import { CircleHandle } from './CircleHandle';
import { keepSelection } from './keepSelection';
import { MoveCross } from './MoveCross';
import { PickArea } from './PickArea';

const BLUE = 0x1890ff;
/** From a frame's side to its handle, in mm. */
const INSET = 80;
const SQUARE = 80;
const DASH = 30;
/** Of a pad along a side, by which its profile is chosen. */
const PAD = { share: 0.9, depth: 100, radius: 10 };

type Target = Module | WallData;

/** Of a wall beside a frame, the sides that can be moved: not the one at the frame. By its position. */
const RIGUP_SIDES: readonly (readonly SideName[])[] = [
  ['bottom', 'left', 'top'],
  ['left', 'top', 'right'],
  ['top', 'right', 'bottom'],
  ['right', 'bottom', 'left'],
];
const ALL: readonly SideName[] = ['left', 'top', 'right', 'bottom'];

const isModule = (target: Target): target is Module => isPart(target, PartCode.FRAME, PartCode.CORNER);

/**
 * The handles around what is selected: dots and squares resize a frame or wall, the cross above it moves it with all
 * that is joined to it, and pads along a frame's sides choose their profiles. What they do is up to the controller.
 */
export class FrameDrager extends DWSprite implements DragHandles {
  private readonly pads = new H5Sprite();
  private readonly grips = new H5Sprite();
  private readonly mover = new MoveCross();
  private held: Target | null = null;
  private zoom = 1;

  constructor() {
    super();
    this.eventMode = 'passive';
    this.addChild(this.pads, this.grips);
    this.grips.mouseEnabled = true;
    keepSelection(this.grips);
  }

  get target(): object | null {
    return this.held;
  }

  set target(value: object | null) {
    this.held = value as Target | null;
    this.refresh();
  }

  /** 1 / zoom, within the limits of handles. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const grip of this.grips.children) if (grip instanceof CircleHandle) grip.scale.set(value);
  }

  /** Lays the handles out around the part as it is now. */
  refresh(): void {
    this.grips.removeChild(this.mover);
    for (const layer of [this.pads, this.grips]) for (const child of layer.removeChildren()) child.destroy();
    this.clear();
    const { held } = this;
    const box = held?.bounds as Rectangle | null | undefined;
    if (!held || !box) return;
    const { bottom, left, right, top } = box;
    const corners = [
      { x: left, y: bottom },
      { x: left, y: top },
      { x: right, y: top },
      { x: right, y: bottom },
    ];
    corners.forEach((corner, i) => GraphicsUtil.drawDash(this, corner, corners[(i + 1) % 4]!, DASH, DASH));
    this.stroke({ width: 4, color: BLUE });
    if (isPart(held, PartCode.FRAME)) this.addPads(held);
    this.addGrips(held, box);
    if (isModule(held)) this.grips.addChild(this.mover).position.set(left, top);
    if (isPart(held, PartCode.FRAME)) this.showMullions(held);
  }

  /** A click on one selects the bar below it. */
  private addPads({ area }: PartFrameData): void {
    for (const edge of area?.edges ?? []) {
      const section = PartUtil.retrieveSectionMainByEdge(edge);
      if (!section) continue;
      const pad = assign(new PickArea(), { data: section, mouseEnabled: true, buttonMode: true });
      const length = PAD.share * edge.distance;
      pad.roundRect(-length / 2, 0, length, PAD.depth, PAD.radius).fill({ color: BLUE, alpha: 0.1 });
      const middle = isArc(edge) ? edge.assist : edge.center;
      pad.position.set(middle.x, middle.y);
      pad.rotation = edge.angle;
      this.pads.addChild(pad);
    }
  }

  private addGrips(held: Target, box: Rectangle): void {
    const sides = sidesOf(held);
    const inset = isModule(held) ? INSET : 0;
    const x = (side: SideName): number => box.left + box.width * shareAlong(held, side);
    const y = (side: SideName): number => box.top + box.height * shareAlong(held, side);
    const places = {
      left: [box.left + inset, y('left')],
      right: [box.right - inset, y('right')],
      top: [x('top'), box.top + inset],
      bottom: [x('bottom'), box.bottom - inset],
    } as const;
    for (const side of sides) {
      const dot = this.addGrip(new CircleHandle(), [side], side === 'left' || side === 'right' ? 'ew' : 'ns');
      dot.position.set(...places[side]);
      dot.scale.set(this.zoom);
    }
    for (const across of ['left', 'right'] as const)
      for (const along of ['top', 'bottom'] as const) {
        if (!sides.includes(across) || !sides.includes(along)) continue;
        const falling = (across === 'left') === (along === 'top');
        const square = this.addGrip(new DWSprite(), [across, along], falling ? 'nwse' : 'nesw');
        const [dx, dy] = [across === 'left' ? 0 : -SQUARE, along === 'top' ? 0 : -SQUARE];
        square.rect(dx, dy, SQUARE, SQUARE).fill({ color: BLUE, alpha: 0.24 }).hairline(BLUE);
        square.position.set(box[across], box[along]);
      }
  }

  private addGrip<T extends H5Sprite>(grip: T, sides: readonly SideName[], cursor: string): T {
    grip.mouseEnabled = true;
    grip.cursor = `${cursor}-resize`;
    grip.on('pointerdown', (event: FederatedPointerEvent) => this.logics.frameDrager.dragSides(event, sides));
    return this.grips.addChild(grip);
  }

  /** @param isFree for a box */
  placeMover(isFree: (box: Rectangle) => boolean): void {
    const box = this.held?.bounds;
    if (box && this.mover.parent) this.mover.standBeside(box, isFree);
  }

  /** Mullions that can be dragged get their own grips. */
  private showMullions(frame: PartFrameData): void {
    const { part } = this.logics;
    part.stickDiselect();
    for (const stick of PartUtil.retrieveSticksInFrame(frame)) {
      const [bar] = stick.children ?? [];
      if (!isPart(bar, PartCode.SECTION_STICK) || !part.stickDragBoolean(bar)) continue;
      const view = bar.view as { inverseScale: number; showCircle(): void } | null;
      if (view) view.inverseScale = this.zoom;
      view?.showCircle();
    }
  }
}

/** Where on its side a handle is: in the middle, but for arches, whose height is told there. */
function shareAlong(held: Target, side: SideName): number {
  const { area, bounds } = isPart(held, PartCode.FRAME) ? held : { area: null, bounds: null };
  const axis = side === 'left' || side === 'right' ? 'x' : 'y';
  const isArched = area?.edges.some((edge) => isArc(edge) && Math.abs(edge.assist[axis] - bounds![side]) < 1);
  return isArched ? 0.25 : 0.5;
}

function sidesOf(held: Target): readonly SideName[] {
  if (isPart(held, PartCode.CORNER)) return [];
  if (isModule(held)) return ALL;
  if (held.type === WallType.FRAME) return ['left', 'right'];
  return held.type === WallType.RIGUP ? (RIGUP_SIDES[held.position] ?? ALL) : ALL;
}
