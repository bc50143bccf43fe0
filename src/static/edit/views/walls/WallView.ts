import type { FederatedPointerEvent } from 'pixi.js';
import { WallType } from '@edit/codes/WallType';
import type { PartView } from '@edit/document/parts/PartView';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { WallData } from '@edit/document/walls/WallData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point } from '@edit/geometry/plane/Point';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { H5Shape } from '../canvas/H5Shape';
import { PALE } from '../canvas/PALE';
import { Drag, type Press } from '../pointer/Drag';
import { sizeText } from '../rulers/EdgeSpan';
import { RulerWall } from '../rulers/RulerWall';
import type { SideLabel } from '../texts/keepClear';

const { SKETCH_W, SKETCH_H, THICKNESS_RULER } = DesignConsts;
/** A higher sill is drawn shorter, with a break across it. */
const LONGEST_SILL = 500;
/** Length of one wave of that break, in mm. */
const WAVE = 180;
/** In a row, and rows of them. */
const BRICKS = 250;
/** Sides of the frame that a wall stands on. */
const TOP = 1;
const RIGHT = 2;
/** Between a caption and the lines of the frame's rulers, in mm. */
const MARGIN = 35;

/** A wall of bricks with its width and height. */
export class WallView extends DWSprite implements PartView, SideLabel {
  left = 0;
  top = 0;
  right = 0;
  bottom = 0;
  /** The floor, which may lie below the drawn bottom. */
  realBottom = 0;
  readonly shape = new H5Shape();
  readonly vRuler = new RulerWall('v');
  readonly hRuler = new RulerWall('h');

  private wall: WallData | null = null;
  private zoom = 1;
  private chosen = false;
  /** Whether it is shown with some of the plan's frames only. */
  private isCropped = false;

  constructor(data: WallData | null = null) {
    super();
    this.mouseEnabled = true;
    this.addChild(this.shape, this.vRuler, this.hRuler);
    this.vRuler.on('pointerdown', (event: FederatedPointerEvent) => this.dragRuler(event, 'vRuler'));
    this.hRuler.on('pointerdown', (event: FederatedPointerEvent) => this.dragRuler(event, 'hRuler'));
    this.on('pointerdown', this.downHandler, this);
    this.data = data;
  }

  get data(): WallData | null {
    return this.wall;
  }

  set data(wall: WallData | null) {
    this.wall = wall;
    if (!wall) return;
    this.left = wall.left;
    this.top = wall.top;
    this.right = wall.right;
    this.bottom = wall.bottom;
    this.realBottom = wall.realBottom;
    for (const name of ['vRuler', 'hRuler'] as const) {
      const ruler = this[name];
      const record = wall[name];
      ruler.host = wall;
      if (ruler.data || !record) continue;
      ruler.data = record;
      record.view = ruler;
    }
    this.update();
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    this.chosen = value;
    this.cursor = value && this.wall?.type === WallType.FREE ? 'move' : 'default';
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    this.vRuler.inverseScale = this.hRuler.inverseScale = value;
    this.placeCaption();
  }

  // --- drawing ---

  update(): void {
    if (!this.wall) return;
    this.shape.clear();
    if (this.wall.type === WallType.FRAME) this.drawSill();
    else {
      const white = 0xffffff;
      this.drawBricks(120, 60, 0x999999, white);
      this.drawSizes();
    }
    this.wall.update();
    this.placeRulers();
  }

  /** Shows a stretch of it, for a picture of the frames there. @param stretch null for the whole wall again */
  crop(stretch: { readonly left: number; readonly right: number } | null): void {
    const { wall } = this;
    if (!wall) return;
    this.isCropped = stretch !== null;
    this.left = Math.max(wall.left, stretch?.left ?? wall.left);
    this.right = Math.min(wall.right, stretch?.right ?? wall.right);
    this.update();
  }

  private drawSill(): void {
    const { left, top, right, bottom } = this;
    const height = this.realBottom - top;
    if (right > left && height > 0) {
      this.drawBricks(180, 90, 0x666666, 0xf8fefe);
      if (height > LONGEST_SILL) this.drawWaves(0x666666, 0xffffff);
      this.hRuler.update(new Vector2D(right, bottom, left, bottom), `窗台宽${sizeText(right - left)}`);
    } else {
      this.hRuler.clear().update(new Vector2D(left, bottom, left, bottom));
    }
    this.vRuler.update(new Vector2D(left, bottom, left, top), `窗台高${sizeText(height)}`);
    this.placeCaption();
  }

  /** The caption of a sill stands beside the frame, clear of the ends of the rulers there. */
  private placeCaption(): void {
    const { vRuler, top, bottom } = this;
    if (this.wall?.type !== WallType.FRAME || !vRuler.h5line) return;
    // Other frames may stand at the left of the one that it belongs to.
    const { data: plan } = this.config.project;
    const left = plan && !this.isCropped ? Math.min(this.left, ProjectUtil.calculateProjectRect(plan).left) : this.left;
    const { layerShape, layerText: label } = vRuler;
    const [width, height] = [label.width * label.scale.x, label.height * label.scale.y];
    label.x = Math.min(left - THICKNESS_RULER / 2, left - MARGIN - width / 2);
    label.y = layerShape.y = Math.max((top + bottom) / 2, top + MARGIN + height / 2);
  }

  /** On the side of the wall that the frame leaves free. */
  private drawSizes(): void {
    const { left, top, right, bottom } = this;
    const side = this.wall!.type === WallType.RIGUP ? this.wall!.position : 0;
    if (!(side >= 0 && side <= 3)) return;
    const x = side === RIGHT ? right + THICKNESS_RULER : left;
    const y = side === TOP ? top - THICKNESS_RULER : bottom;
    this.vRuler.update(new Vector2D(x, bottom, x, top), sizeText(bottom - top));
    this.hRuler.update(new Vector2D(right, y, left, y), sizeText(right - left));
  }

  private placeRulers(): void {
    const { vRuler, hRuler } = this.wall!;
    this.vRuler.alpha = (vRuler?.visible ?? true) ? 1 : PALE;
    this.hRuler.alpha = (hRuler?.visible ?? true) ? 1 : PALE;
    this.keepClear();
  }

  /** Puts the rulers where the user has moved them, else beyond those of the design. */
  keepClear(): void {
    if (!this.wall) return;
    const { position, vRuler, hRuler } = this.wall;
    this.vRuler.x = vRuler?.offset || this.distanceToRoom(this.vRuler, 'x', position !== RIGHT);
    this.hRuler.y = hRuler?.offset || this.distanceToRoom(this.hRuler, 'y', position === TOP);
  }

  private distanceToRoom(ruler: RulerWall, axis: 'x' | 'y', back: boolean): number {
    ruler[axis] = 0;
    if (!ruler.h5line) return 0;
    const { box } = ruler;
    const { type } = this.wall!;
    const alone = type === WallType.FREE || (type === WallType.FRAME && axis === 'x');
    if (alone || !RectangleUtil.validate(box)) return 0;
    return this.views.assist?.rulers.distanceToRoom(box, axis, back) ?? 0;
  }

  /** Courses of bricks, each moved by half a brick against the one above it. */
  drawBricks(brickWidth: number, brickHeight: number, lineColor: number, fillColor: number): void {
    const { shape, left, top, right, bottom } = this;
    shape.rect(left, top, right - left, bottom - top).fill(fillColor);
    shape.rect(left, top, right - left, bottom - top);
    const length = GraphicsUtil.spacing(right - left, brickWidth, BRICKS);
    const course = GraphicsUtil.spacing(bottom - top, brickHeight, BRICKS);
    for (let y = top, odd = true; y < bottom; y += course, odd = !odd) {
      const low = Math.min(y + course, bottom);
      if (low < bottom) shape.moveTo(left, low).lineTo(right, low);
      for (let x = left + length / (odd ? 2 : 1); x < right; x += length) shape.moveTo(x, y).lineTo(x, low);
    }
    shape.hairline(lineColor);
  }

  /** A break across the middle: the wall is higher than it is drawn. */
  drawWaves(lineColor: number, fillColor: number): void {
    const { shape, left, right } = this;
    const middle = (this.top + this.bottom) / 2;
    const wave = GraphicsUtil.spacing(right - left, WAVE);
    const upper: Point[] = [];
    for (let i = 0; left + i * wave < right; i++) upper.push(new Point(left + i * wave, middle - (i % 2 ? 90 : 30)));
    // Cut off where the wall ends.
    const [a, last] = [upper.at(-1)!, upper.length % 2 ? 90 : 30];
    upper.push(new Point(right, a.y + ((middle - last - a.y) * (right - a.x)) / wave));
    const lower = upper.map(({ x, y }) => new Point(x, y + 120)).reverse();
    shape.poly([...upper, ...lower]).fill(fillColor);
    shape.poly([...upper, ...lower]).hairline(lineColor);
  }

  // --- dragging ---

  /** A wall moves when it alone is selected. */
  private downHandler(event: FederatedPointerEvent): void {
    const { selectedItems } = this.config.select;
    if (this.wall?.type === WallType.FREE && selectedItems.length === 1 && selectedItems[0] === this.wall)
      this.logics.frameDrager.topLeftDownHandler(event);
  }

  /** Each ruler moves across what it measures. */
  private dragRuler(press: Press, name: 'vRuler' | 'hRuler'): void {
    const ruler = this[name];
    const record = this.wall?.[name];
    const axis = name === 'vRuler' ? 'x' : 'y';
    const old = ruler[axis];
    const height = this.bottom - this.top;
    const [low, high] =
      axis === 'x'
        ? [-SKETCH_W, SKETCH_W]
        : this.wall?.type === WallType.FRAME
          ? [-height, SKETCH_H - height]
          : [-SKETCH_H, SKETCH_H];
    Drag.start(press, {
      views: [ruler],
      way: (by) => ({ x: 0, y: 0, [axis]: MathUtil.clamp(old + by[axis], low, high) - old }),
      drop: (way) => record && this.logics.wall.moveWallRuler(record, record.offset, old + way[axis]),
    });
  }
}
