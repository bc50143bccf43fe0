import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { GraphicsUtil } from '@edit/views/canvas/GraphicsUtil';
import { boxCorners, Figure, type Look } from './Figure';
import type { PlanformBand } from './PlanformBand';
import type { LeafEntry } from './PlanformLayoutUtil';

const { PLANFORM_FAN_HEIGHT: DEPTH, PLANFORM_LINE_COLOR: INK } = DesignConsts;
/** From one sliding track to the next. */
const TRACKS = 160;
/** How far sashes are drawn open, in degrees. */
const SWING = 20;
const FOLD = 30;
/** Between the crossing lines of an insect screen, and the loops of a security mesh. */
const CELL = 100;
const GLASS: Look = { width: 5, color: INK, fill: 0xffffff };
const THIN: Look = { width: 2, color: INK };
const DASHED: Look = { ...THIN, dash: [50, 30] };
/** A pushed sash of a bent frame is that much wider or narrower, since it stands on another radius. */
const PUSH_WIDENING = 500;

const {
  OPEN_LEFT_IN,
  OPEN_LEFT_OUT,
  OPEN_RIGHT_IN,
  OPEN_RIGHT_OUT,
  OPEN_UP_IN,
  OPEN_UP_OUT,
  OPEN_DOWN_IN,
  OPEN_DOWN_OUT,
  OPEN_LEFT_UP_IN,
  OPEN_LEFT_UP_OUT,
  OPEN_RIGHT_UP_IN,
  OPEN_RIGHT_UP_OUT,
  OPEN_LEFT_DOWN_IN,
  OPEN_LEFT_DOWN_OUT,
  OPEN_RIGHT_DOWN_IN,
  OPEN_RIGHT_DOWN_OUT,
  OPEN_PUSH_DOWN_OUT,
  OPEN_PUSH_DOWN_IN,
  FOLDING_LEFT_OUT,
  FOLDING_RIGHT_OUT,
  FOLDING_LEFT_IN,
  FOLDING_RIGHT_IN,
} = FanOpenMode;

interface Hinge {
  readonly side: 'left' | 'right';
  /** 1 when the free end goes into the room. */
  readonly into: 1 | -1;
}

const hinges = (side: Hinge['side'], into: Hinge['into'], ...modes: number[]): [number, Hinge][] =>
  modes.map((mode) => [mode, { side, into }]);

/** On which side a sash hangs that swings or folds, and where it goes. */
const HINGES = new Map<number, Hinge>([
  ...hinges('left', 1, OPEN_LEFT_IN, OPEN_LEFT_UP_IN, OPEN_LEFT_DOWN_IN, FOLDING_LEFT_IN),
  ...hinges('left', -1, OPEN_LEFT_OUT, OPEN_LEFT_UP_OUT, OPEN_LEFT_DOWN_OUT, FOLDING_LEFT_OUT),
  ...hinges('right', 1, OPEN_RIGHT_IN, OPEN_RIGHT_UP_IN, OPEN_RIGHT_DOWN_IN, FOLDING_RIGHT_IN),
  ...hinges('right', -1, OPEN_RIGHT_OUT, OPEN_RIGHT_UP_OUT, OPEN_RIGHT_DOWN_OUT, FOLDING_RIGHT_OUT),
]);

interface Tilt {
  readonly into: 1 | -1;
  /** Hung at its top; else it tilts from its foot, which is drawn wider and dashed. */
  readonly hung: boolean;
}

const tilts = (into: Tilt['into'], hung: boolean, ...modes: number[]): [number, Tilt][] =>
  modes.map((mode) => [mode, { into, hung }]);

const TILTS = new Map<number, Tilt>([
  ...tilts(1, true, OPEN_UP_IN, OPEN_LEFT_UP_IN, OPEN_RIGHT_UP_IN),
  ...tilts(-1, true, OPEN_UP_OUT, OPEN_LEFT_UP_OUT, OPEN_RIGHT_UP_OUT),
  ...tilts(1, false, OPEN_DOWN_IN, OPEN_LEFT_DOWN_IN, OPEN_RIGHT_DOWN_IN),
  ...tilts(-1, false, OPEN_DOWN_OUT, OPEN_LEFT_DOWN_OUT, OPEN_RIGHT_DOWN_OUT),
]);

const SCREENED: readonly number[] = [FanOpenMode.SLIDE_LEFT, FanOpenMode.SLIDE_RIGHT, FanOpenMode.SLIDE_DOUBLE];

const isSliding = (mode: number): boolean => mode >= 0 && mode < 200;
export const isFolding = (mode: number): boolean => mode > 300 && mode < 400;

/** The line that hardware sits on, in the figure that it moves with. */
export interface Seat {
  readonly holder: Figure;
  readonly start: PointLike;
  readonly end: PointLike;
  /** Direction of the sash at a point of the line, in radians. */
  readonly directionAt: (point: PointLike) => number;
  readonly place: (point: PointLike) => PointLike;
}

/** A sash as seen from above: shut in its track, or open the way it opens. In coordinates of its frame's band. */
export class PlanformFanView extends Figure {
  /** The sash when it is shut. */
  readonly box: Rectangle;
  readonly seat: Seat;

  /** @param frameLeft of the frame in the front view */
  constructor(
    readonly fan: PartFanData,
    leaf: LeafEntry,
    frameLeft: number,
    private readonly band: PlanformBand,
  ) {
    super();
    this.box = boxOf(fan, leaf, frameLeft, band);
    this.seat = this.draw();
  }

  /** Draws the sash, and answers where its hardware sits. */
  private draw(): Seat {
    const { box, fan } = this;
    const mode = fan.planformMode;
    const hinge = HINGES.get(mode);
    if (isSliding(mode)) {
      const shut = new Rectangle(box.x, box.y + 15, box.width, box.height - 30);
      this.fillShut(shut);
      return this.seatInPlace();
    }
    if (isFolding(mode) && hinge) return this.drawFolding(hinge);
    this.drawTilt(box);
    if (mode === OPEN_PUSH_DOWN_IN || mode === OPEN_PUSH_DOWN_OUT) return this.drawPushed(mode);
    return hinge ? this.drawSwung(hinge) : this.seatInPlace(box.top);
  }

  private seatInPlace(y = (this.box.top + this.box.bottom) / 2): Seat {
    const { band, box } = this;
    return {
      holder: this,
      start: { x: box.left, y },
      end: { x: box.right, y },
      directionAt: ({ x }) => band.directionAt(x),
      place: (point) => band.place(point),
    };
  }

  /** A figure that is straight in itself, at a place of the band and turned from the direction there. */
  private open(at: PointLike, turn = 0): Figure {
    const { band } = this;
    return this.add(new Figure().moveTo(band.place(at), band.directionAt(at.x) + turn));
  }

  private drawSwung({ into, side }: Hinge): Seat {
    const { box } = this;
    const isLeft = side === 'left';
    const length = 0.98 * box.width;
    const turn = MathUtil.angleToRadian(isLeft ? into * SWING : -into * SWING);
    const leaf = this.open({ x: box[side], y: (box.top + box.bottom) / 2 }, turn);
    const panel = new Rectangle(isLeft ? 0 : -length, -DEPTH / 2, length, DEPTH);
    this.fillOpen(leaf, panel);
    return seatOf(leaf, panel.left, panel.right);
  }

  private drawPushed(mode: number): Seat {
    const { box } = this;
    const way = mode === OPEN_PUSH_DOWN_IN ? box.width / 4 : -box.width / 4 - DEPTH;
    const pushed = new Rectangle(box.x, box.y + way, box.width, box.height);
    const isIn = mode === OPEN_PUSH_DOWN_IN;
    const half = box.width / 4;
    const [from, to] = isIn ? [pushed.top, pushed.bottom - half] : [pushed.bottom, pushed.top + half];
    for (const [start, end] of [
      [pushed.left, pushed.right],
      [pushed.right, pushed.left],
    ] as const) {
      const arm = [
        { x: start, y: from },
        { x: end, y: to },
      ];
      this.line(this.band.trace(arm), isIn ? { ...DASHED, width: 5 } : THIN);
    }
    const leaf = this.open({ x: pushed.left, y: pushed.top });
    this.fillOpen(leaf, new Rectangle(0, 0, pushed.width, DEPTH));
    return seatOf(leaf, 0, pushed.width);
  }

  /** A panel of a folding door, between two blocks that join it to the next. */
  private drawFolding({ into, side }: Hinge): Seat {
    const { band, box } = this;
    const isLeft = side === 'left';
    const shut = new Rectangle(box.left - 50, box.top, box.width + 100, DEPTH);
    const y = (shut.top + shut.bottom) / 2;
    let anchor: PointLike = { x: shut[side], y };
    let turn = MathUtil.angleToRadian(isLeft ? into * FOLD : -into * FOLD);
    let length = shut.width / Math.cos(MathUtil.angleToRadian(FOLD));
    if (band.isArc) {
      const falls = isLeft === into > 0;
      const start = band.place({ x: shut.left, y: falls ? shut.top - 50 : shut.bottom + 50 });
      const end = band.place({ x: shut.right, y: falls ? shut.bottom + 50 : shut.top - 50 });
      anchor = isLeft ? start : end;
      turn = Point2DUtil.angle(start, end);
      length = Point2DUtil.distance(start, end);
    }
    const leaf = this.add(new Figure().moveTo(anchor, turn));
    const left = isLeft ? 0 : -length;
    this.fillOpen(leaf, new Rectangle(left + 50, -DEPTH / 2, length - 100, DEPTH));
    for (const x of [left, left + length - 50]) leaf.rectangle(new Rectangle(x, -65, 50, 130), { ...GLASS, width: 2 });
    return isLeft ? seatOf(leaf, 0, length - 50) : seatOf(leaf, 50 - length, 0);
  }

  /** How far a sash reaches into the room, or out of it, when it is hung from its top or tilts from its foot. */
  private drawTilt(box: Rectangle): void {
    const tilt = TILTS.get(this.fan.planformMode);
    if (!tilt) return;
    const edge = tilt.into > 0 ? box.bottom : box.top;
    const far = edge + (tilt.into * box.width) / 2;
    const spread = Math.min(200, 2 * Math.min(100, 0.06 * box.width)) * (tilt.hung ? 1 : -1);
    const corners = [
      { x: box.left + spread, y: far },
      { x: box.right - spread, y: far },
    ];
    const { band } = this;
    this.line(band.trace([{ x: box.left, y: edge }, ...corners, { x: box.right, y: edge }]), THIN);
    const middle = { x: (box.left + box.right) / 2, y: edge };
    for (const corner of corners) this.line(band.trace([middle, corner]), tilt.hung ? THIN : DASHED);
  }

  private fillShut(shut: Rectangle): void {
    const { band, fan } = this;
    if (fan.type === FanType.YARN) {
      if (SCREENED.includes(fan.planformMode) || !fan.planformMode) this.drawHatch(this, shut, band);
    } else if (fan.type === FanType.GAUZE) this.drawMesh(this, shut, band);
    else this.polygon(band.traceBox(shut), GLASS);
  }

  private fillOpen(leaf: Figure, panel: Rectangle): void {
    const { type } = this.fan;
    if (type === FanType.YARN) this.drawHatch(leaf, panel);
    else if (type === FanType.GAUZE) this.drawMesh(leaf, panel);
    else leaf.rectangle(panel, GLASS);
  }

  /** Crossing lines of an insect screen; the last cell ends with the sash. */
  private drawHatch(target: Figure, box: Rectangle, band: PlanformBand | null = null): void {
    const trace = (points: readonly PointLike[]) => band?.trace(points) ?? points;
    target.polygon(band?.traceBox(box) ?? boxCorners(box), GLASS);
    const cell = GraphicsUtil.spacing(box.width, CELL);
    for (let x = box.left; x < box.right; x += cell) {
      const end = Math.min(x + cell, box.right);
      const drop = (box.height * (end - x)) / cell;
      for (const [from, to] of [
        [box.top, box.top + drop],
        [box.bottom, box.bottom - drop],
      ] as const) {
        const strand = [
          { x, y: from },
          { x: end, y: to },
        ];
        target.line(trace(strand), THIN);
      }
    }
  }

  /** A row of loops, each as wide as its share of the sash. */
  private drawMesh(target: Figure, box: Rectangle, band: PlanformBand | null = null): void {
    target.polygon(band?.traceBox(box) ?? boxCorners(box), GLASS);
    const count = Math.max(1, Math.round(box.width / GraphicsUtil.spacing(box.width, CELL)));
    const [wide, high] = [box.width / count / 2, box.height / 2];
    for (let i = 0; i < count; i++) {
      const loop = Array.from({ length: 24 }, (_, step) => {
        const angle = (step * Math.PI) / 12;
        return { x: box.left + wide * (2 * i + 1 + Math.cos(angle)), y: box.top + high * (1 + Math.sin(angle)) };
      });
      target.polygon(band?.trace(loop, true) ?? loop, THIN);
    }
  }
}

function seatOf(holder: Figure, start: number, end: number): Seat {
  return { holder, start: { x: start, y: 0 }, end: { x: end, y: 0 }, directionAt: () => 0, place: (point) => point };
}

/** The shut sash: as long as in the front view, less its play in the frame, and in its track. */
function boxOf(fan: PartFanData, { part: leaf }: LeafEntry, frameLeft: number, band: PlanformBand): Rectangle {
  const sides = (fan.area?.vertexes ?? []).map(({ x }) => x - frameLeft);
  const slides = fan.openMode < 200;
  const play = slides ? 25 : 50;
  const left = Math.min(...sides) + play + (slides && fan.split === 1 ? 25 : 0);
  const right = Math.max(...sides) - play - (slides && fan.split === leaf.numSplits ? 25 : 0);
  const top = (leaf.numTracks * TRACKS) / 2 - TRACKS * fan.track - 60;
  const box = new Rectangle(left, top, Math.max(right - left, 0), DEPTH);
  if (!band.isArc) return box;
  const narrowing = Math.min(PUSH_WIDENING, box.width / 2);
  const more = { [OPEN_PUSH_DOWN_IN]: PUSH_WIDENING, [OPEN_PUSH_DOWN_OUT]: -narrowing }[fan.planformMode] ?? 0;
  return new Rectangle(box.x - more / 2, box.y, box.width + more, DEPTH);
}
