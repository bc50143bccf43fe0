import type { FederatedPointerEvent } from 'pixi.js';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { isUncovered } from '../sketch/roomBeside';

const BLUE = 0x1890ff;
const SIZE = 220;
/** Of the four arrows. */
const ARROW = { reach: 92, width: 14, head: 34 };
/** From its side to the arrows, which alone have to be seen. */
const INSET = SIZE / 2 - ARROW.reach;
/** How far it makes way for sizes, in mm, and from one place to the next that is tried. */
const FARTHEST = 2000;
const STEP = SIZE / 2;

/** The upper left corner of a place for the cross. */
type Spot = readonly [x: number, y: number];

/** The cross with four arrows that moves a frame or post. Its own place is its lower right corner. */
export class MoveCross extends DWSprite {
  constructor() {
    super();
    this.mouseEnabled = true;
    this.cursor = 'move';
    this.rect(-SIZE, -SIZE, SIZE, SIZE).fill({ color: 0xffffff, alpha: 0.5 });
    for (let quarter = 0; quarter < 4; quarter++) this.drawArrow((quarter * Math.PI) / 2);
    this.on('pointerdown', (event: FederatedPointerEvent) => this.logics.frameDrager.topLeftDownHandler(event));
  }

  private drawArrow(angle: number): void {
    const { head, reach, width } = ARROW;
    const middle = { x: -SIZE / 2, y: -SIZE / 2 };
    const arrow = [
      { x: 0, y: -width / 2 },
      { x: reach - head, y: -width / 2 },
      { x: reach - head, y: -head },
      { x: reach, y: 0 },
      { x: reach - head, y: head },
      { x: reach - head, y: width / 2 },
      { x: 0, y: width / 2 },
    ].map(({ x, y }) => Point2DUtil.rotate({ x: x + middle.x, y: y + middle.y }, angle, middle));
    GraphicsUtil.drawShape(this, true, arrow);
    this.fill(BLUE);
  }

  /**
   * Goes to the free corner of a frame or post, else as near to one as can be; where nothing beside it is in sight, onto
   * it.
   * @param isFree for a box
   */
  standBeside(held: RectangleLike, isFree: (box: Rectangle) => boolean): void {
    const modules = this.plan?.modules.flatMap((module) => boundsOf(module) ?? []) ?? [];
    const isBeside = (spot: Spot): boolean => !modules.some((module) => RectangleUtil.overlap(module, arrowsAt(spot)));
    const spot =
      spotsBeside(held).find((each) => isBeside(each) && isFree(arrowsAt(each)) && this.isSeen(each)) ??
      spotsOn(this.inWindow(held)).find((each) => this.isSeen(each));
    if (spot) this.position.set(spot[0] + SIZE, spot[1] + SIZE);
  }

  private isSeen(spot: Spot): boolean {
    const { left, top, right, bottom } = arrowsAt(spot);
    const [from, to] = [
      { x: left, y: top },
      { x: right, y: bottom },
    ].map((corner) => this.parent!.toGlobal(corner));
    return isUncovered(new Rectangle(from!.x, from!.y, to!.x - from!.x, to!.y - from!.y));
  }

  private inWindow({ bottom, left, right, top }: RectangleLike): Rectangle {
    const [from, to] = [
      { x: 0, y: 0 },
      { x: innerWidth, y: innerHeight },
    ].map((corner) => this.parent!.toLocal(corner));
    const [x, y] = [Math.max(left, from!.x), Math.max(top, from!.y)];
    return new Rectangle(x, y, Math.min(right, to!.x) - x, Math.min(bottom, to!.y) - y);
  }
}

const arrowsAt = ([x, y]: Spot): Rectangle => new Rectangle(x + INSET, y + INSET, 2 * ARROW.reach, 2 * ARROW.reach);

const steps = (from: number, to: number): number[] =>
  Array.from({ length: Math.max(0, Math.ceil((to - from) / STEP)) }, (_, i) => from + i * STEP);

/** Around a box: away from its corners first, then along its sides. */
const spotsBeside = ({ bottom, left, right, top }: RectangleLike): Spot[] => [
  ...steps(0, FARTHEST).flatMap((away): Spot[] => [
    [left - SIZE, top - SIZE - away],
    [right, top - SIZE - away],
    [left - SIZE, bottom + away],
    [right, bottom + away],
  ]),
  ...steps(top, bottom - SIZE).flatMap((y): Spot[] => [
    [right, y],
    [left - SIZE, y],
  ]),
];

/** On a box, from its upper left corner on. */
const spotsOn = ({ bottom, left, right, top }: RectangleLike): Spot[] =>
  steps(top, bottom - SIZE).flatMap((y) => steps(left, right - SIZE).map((x): Spot => [x, y]));
