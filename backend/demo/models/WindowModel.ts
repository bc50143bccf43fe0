/*
 * Turns a design into groups of coloured geometry and a list of movements. Each frame draws its
 * own bars, then its opening is split at mullions again and again until a named leaf is reached,
 * whose sashes become fixed panes, casements, screens or sliding panels. Shapes are drawn in the
 * coordinates of their frame and moved into the model at once, so the shared place must be right
 * before a frame is begun and change only after its last part. A group refers to its movement by
 * number, so the movement is entered before the group is made.
 */
import { PRODUCTS } from '../definitions/catalog';
import type { Design, FrameDesign, Opening } from '../definitions/plans';
import { FIXED, GLASS, type LeafDefinition, MESH, type SashDefinition, SCHEMES } from '../definitions/schemes';
import { Geometry, inset, type Place, type Vector } from './Geometry';
import { crank, doorHandle, handle, hinge, pull } from './hardware';
import { COLUMNS, cut, type Field, pathOf, rectangle, seatOf } from './openings';
import {
  bead,
  type Coat,
  FIXED_BEAD,
  FRAME,
  FRAME_SEAT,
  INWARD_BEAD,
  INWARD_SASH,
  MULLION,
  MULLION_SEAT,
  OUTWARD_BEAD,
  OUTWARD_SASH,
  PANE,
  PANEL,
  type Piece,
  POST_WIDTH,
  SLIDER_FRAME,
  SLIM_PANEL,
  TRACK_SEAT,
  TRANSFER,
} from './profiles';

/** Parts that move or are coloured together. Each becomes one mesh for every coat. */
export interface Group {
  /** Names its kind in the file. */
  readonly prefix: 'GFR_' | 'GHT_' | 'GST_' | 'GTR_' | 'GBR_' | 'GFA_' | 'GCR_' | 'GWA_' | 'GME_';
  /**
   * One geometry for each coat; further pieces of the same coat are appended to it.
   */
  readonly coats: Map<Coat, Geometry>;
  /** Number of the sash it moves with. */
  readonly sash?: number;
}

/**
 * A movement that groups refer to by its index in the model's list, so entries must not be
 * reordered. A crank has one of its own, apart from the sash it opens.
 */
export interface Sash {
  /** How it opens, as stored plans have it. */
  readonly mode: number;
  readonly steps: readonly Step[];
}

export interface Step {
  /** In seconds. */
  readonly duration: number;
  readonly openDelay?: number;
  readonly closeDelay?: number;
  /**
   * The angle is in degrees, while the place of a frame keeps its angle in radians.
   */
  readonly rotate?: { readonly angle: number; readonly pivot: Vector; readonly axis: Vector };
  /**
   * The whole movement of a panel that slides straight; zero for steps that only turn, as those of
   * a crank.
   */
  readonly offset: Vector;
}

/** Movements that no leaf of the catalog has, though models can. */
export interface Special {
  /** A crank opens the sashes, by a third with each turn. */
  readonly isCranked?: boolean;
  /** The first panel slides there and back. */
  readonly isShuttling?: boolean;
  /** Of a frame that is bent in plan, in mm: its middle stands farthest out. */
  readonly radius?: number;
}

/** Degrees about an upright or a level hinge, for each mode with one movement. */
const TURNS: Readonly<Record<number, number>> = {
  201: -60,
  202: 60,
  203: 60,
  204: -60,
  205: -15,
  206: 15,
  207: 15,
  208: -15,
};
/**
 * Modes made of two single ones. The upright way comes first, which addCasement relies on when it
 * decides about hinges. All numbers here are odd, so these sashes count as opening inward.
 */
const BOTH_WAYS: Readonly<Record<number, readonly number[]>> = {
  209: [201, 205],
  211: [203, 205],
  213: [201, 207],
  215: [203, 207],
};
const isLeft = (mode: number): boolean => mode === 201 || mode === 202;
/**
 * Holds for single modes only: 209 would count as level, so combined modes are split through
 * BOTH_WAYS first.
 */
const isUpright = (mode: number): boolean => mode <= 204;

/** Of several steps, driven by a handle. */
const CRANKED = 666;

const SLIDE = 360;
const RISE = 250;

/** A window as it is built: bars with their own profiles, beads, seals, panes and hardware. */
export class WindowModel {
  readonly groups: Group[] = [];
  readonly sashes: Sash[] = [];

  private readonly series: string;
  private readonly isDoor: boolean;
  private readonly handleHeight: number;
  /** Where the frame that is being built stands. */
  private place: { x: number; y: number; angle: number } = { x: 0, y: 0, angle: 0 };
  /**
   * The x about which a bent frame is symmetric, taken from the first frame.
   */
  private readonly middle: number;

  constructor(
    design: Design,
    private readonly special: Special = {},
  ) {
    // The product must be in the catalog, as its fields are read without a check.
    const product = PRODUCTS.find(({ id }) => id === design.product)!;
    this.series = product.sys_id;
    this.isDoor = product.pro_type === '21';
    this.handleHeight = product.def_sill_h;

    this.middle = design.frames[0]!.width / 2;

    // The widest frame of a bay faces the room, the others lead back to the wall.
    const main = design.frames.reduce((best, { width }, i) => (width > design.frames[best]!.width ? i : best), 0);
    // Each corner takes a quarter turn off, so the main frame ends up at angle 0. With the widest
    // of three in the middle, the angles are 90, 0 and -90 degrees. Of equally wide frames the
    // first is the main one.
    this.place.angle = (main * Math.PI) / 2;
    design.frames.forEach((frame, i) => {
      if (i > 0) this.turnCorner(design.frames[i - 1]!, frame.height);
      this.addFrame(frame);
    });
  }

  private addFrame({ width, height, opening, scheme }: FrameDesign): void {
    const isSlider = this.series === '12';
    const seat = isSlider ? TRACK_SEAT : FRAME_SEAT;
    // The rise is taken out of the height: an arched frame 1500 high has its upper corners at
    // 1250. For a half circle the top falls to 0, so no uprights are left.
    const rise = scheme === '半圆框' ? height : scheme === '拱形框' ? RISE : 0;
    const seats = { left: seat, right: seat, bottom: seat, top: seat };
    const field: Field = { left: 0, right: width, bottom: 0, top: height - rise, seats, rise };
    const frame = this.group('GFR_');
    this.ring(frame, pathOf(field), isSlider ? SLIDER_FRAME : FRAME);
    this.fill(opening, field);
  }

  /**
   * The sizes of the parts run from line to line and must add up to the field, because the far
   * side of the last part is computed from them as well.
   */
  private fill(opening: Opening, field: Field): void {
    if (typeof opening === 'string') return this.addLeaf(opening, field);
    const { axis, parts } = opening;
    const isAcross = axis === 'x';
    const group = this.group(isAcross ? 'GST_' : 'GHT_');
    // Level bars are counted down from the crown: with a top of 1250 and a rise of 250, a first
    // part of 600 ends at 900. Only that part keeps the rise.
    let at = isAcross ? field.left : field.top + field.rise;
    parts.forEach(([size, part], i) => {
      const [isFirst, isLast] = [i === 0, i === parts.length - 1];
      const next = isAcross ? at + size : at - size;
      const { seats } = field;
      const inner = isAcross
        ? {
            ...field,
            left: at,
            right: next,
            seats: {
              ...seats,
              ...(!isFirst && { left: MULLION_SEAT }),
              ...(!isLast && { right: MULLION_SEAT }),
            },
          }
        : {
            ...field,
            top: isFirst ? field.top : at,
            bottom: next,
            rise: isFirst ? field.rise : 0,
            seats: {
              ...seats,
              ...(!isFirst && { top: MULLION_SEAT }),
              ...(!isLast && { bottom: MULLION_SEAT }),
            },
          };
      // The last part ends at the bar that already bounds the field, so it needs no mullion.
      if (!isLast) this.addMullion(group, field, next, isAcross);
      this.fill(part, inner);
      at = next;
    });
  }

  private addMullion(group: Group, { left, right, bottom, top, seats }: Field, at: number, isUpright: boolean): void {
    // A positive reach shortens a piece at both ends. Against a frame seat of 42, a piece with
    // reach 0 begins 42 from the frame's line, and one with reach 18 begins at 60, clear of the
    // outdoor lip.
    for (const { coat, reach, strips } of MULLION) {
      const [from, to]: Place[] = isUpright
        ? [
            [at, bottom + seats.bottom + reach],
            [at, top - seats.top - reach],
          ]
        : [
            [left + seats.left + reach, at],
            [right - seats.right - reach, at],
          ];
      this.draw(group, coat, (geometry) => geometry.straight(from!, to!, strips));
    }
  }

  private addLeaf(name: string, field: Field): void {
    // The name must be among the leaves of the series, as the result is used without a check.
    const leaf = SCHEMES[this.series]!.leaves.find((known) => known.name === name)!;
    if (leaf.transfer) this.ring(this.group('GTR_'), seatOf(field), TRANSFER);
    for (const sash of leaf.sashes) {
      // The order of these tests matters: a fixed sash gets a plain pane in any series, and in
      // series 12 a glass sash becomes a panel before the casement test is reached.
      if (sash.type === FIXED) this.addFixed(field);
      else if (this.series === '12') this.addPanel(leaf, sash, field);
      else if (sash.type === GLASS) this.addCasement(sash, field);
      else this.addScreen(sash, field);
    }
  }

  private addFixed(field: Field): void {
    const group = this.group('GBR_');
    const path = seatOf(field);
    this.glaze(group, path, FIXED_BEAD);
  }

  private addCasement({ hardware, mode }: SashDefinition, field: Field): void {
    // Even modes open outward and odd ones inward, which selects the profiles, the bead and the
    // hinge.
    const isOutward = mode % 2 === 0;
    const { isCranked } = this.special;
    const hinges = this.hingeOf(field, isOutward);
    // A cranked sash needs a single mode, since its steps are taken straight from the hinge
    // without a split through BOTH_WAYS.
    const sash = isCranked ? this.addCranked(hinges(mode)) : this.addSash(mode, hinges);
    const group = this.group('GFA_', sash);
    const path = seatOf(field);
    this.ring(group, path, isOutward ? OUTWARD_SASH : INWARD_SASH);
    this.glaze(group, path, isOutward ? OUTWARD_BEAD : INWARD_BEAD);

    // The edge that carries the handle: 3 is the bottom, 2 the right, and any other the left. The
    // first hardware entry must be there.
    const side = hardware![0]!.edge!;
    // On the middle of the bar, as it is seen from indoors.
    const [inset, face] = isOutward ? [36, 32] : [14, -8];
    const [left, right] = [field.left + field.seats.left, field.right - field.seats.right];
    const [bottom, top] = [field.bottom + field.seats.bottom, field.top - field.seats.top];
    // Measured from the bottom line of the frame, not of the sash; a height of 0 means the middle
    // of the sash.
    const height = this.handleHeight ? this.handleHeight : (bottom + top) / 2;
    const isLow = side === 3;
    const at: Vector = isLow
      ? [(left + right) / 2, face, bottom + inset]
      : [side === 2 ? right - inset : left + inset, face, height];
    // The crank replaces both handle and hinges, so the method ends here. Above a frame seat of 42
    // it sits at 20, on the frame's bar.
    if (isCranked) return this.addCrank([(left + right) / 2, 0, bottom - 22]);
    const shape = this.isDoor ? doorHandle(side === 2 ? -1 : 1) : handle();
    this.addMetal(isLow ? turned(shape) : shape, at, sash);

    if (isOutward || !isUpright(BOTH_WAYS[mode]?.[0] ?? mode)) return;
    // The 8 and the -15 are those of hingeOf for inward sashes, so the knuckles lie on the axis of
    // the turn. They must change together.
    const x = side === 2 ? left - 8 : right + 8;
    for (const z of [bottom + 170, top - 170]) this.addMetal(hinge(), [x, -15, z], sash);
  }

  private addCranked(steps: readonly Step[]): number {
    // A turn of 60 degrees becomes three of 20. Each delay is as long as the crank's turn back, so
    // with the wait before the step, a third falls together with each turn of the crank by -30.
    const thirds = steps.flatMap(({ offset, rotate }): Step[] =>
      [0, 0.8, 0.8].map((openDelay, i) => ({
        duration: 0.8,
        openDelay,
        closeDelay: i < 2 ? 0.8 : 0,
        offset,
        rotate: { ...rotate!, angle: rotate!.angle / 3 },
      })),
    );
    return this.sashes.push({ mode: CRANKED, steps: thirds }) - 1;
  }

  /** On the frame, where it stays; it turns there and back while the sash moves on. */
  private addCrank(at: Vector): void {
    // The angles add up to 0, so the crank ends where it began.
    const steps = [-30, 30, -30, 30, -30, 30].map((angle): Step => ({
      duration: 0.8,
      openDelay: 0,
      closeDelay: 0,
      offset: [0, 0, 0],
      rotate: { angle, pivot: this.at(at), axis: this.turn([0, 1, 0]) },
    }));
    this.addMetal(crank(), at, this.sashes.push({ mode: CRANKED, steps }) - 1);
  }

  /** A screen or mesh on the outdoor side of a sash. */
  private addScreen({ type, mode }: SashDefinition, field: Field): void {
    const path = inset(seatOf(field), () => 20);
    // The hinge lies outdoors whatever the parity of the mode, because the screen does.
    const sash = this.addSash(mode, this.hingeOf(field, true));
    this.addSlim(this.group('GFA_', sash), path, 61, type === MESH ? 'mesh' : 'screen');
  }

  private addPanel(leaf: LeafDefinition, { hardware, mode, split, track, type }: SashDefinition, field: Field): void {
    // Splits are numbered from 1, so the highest one is the number of columns.
    const count = Math.max(...leaf.sashes.map((sash) => sash.split));
    const [left, right] = [field.left + field.seats.left - 10, field.right - field.seats.right + 10];
    const [bottom, top] = [field.bottom + field.seats.bottom - 6, field.top - field.seats.top + 10];
    const width = (right - left) / count;
    // Panels of different tracks hide the gap between them; those of one track meet.
    const meets = (other: number): boolean =>
      leaf.sashes.some((sash) => sash.type === type && sash.split === other && sash.track === track);
    // Both neighbours add 24, so they overlap by 48; at the frame nothing is added. Between 28 and
    // 1772, two panels on different tracks run from 28 to 924 and from 876 to 1772.
    const lap = (other: number): number => (other < 1 || other > count || meets(other) ? 0 : 24);
    const path = rectangle(
      left + (split - 1) * width - lap(split - 1),
      bottom,
      left + split * width + lap(split + 1),
      top,
    );
    // The 38 is the distance between the rails of SLIDER_FRAME: track 1 fills 6 to 38, between the
    // rails at 2 and 40, and track 2 begins at 44.
    const depth = 6 + 38 * (track - 1);
    const ways = mode === 101 ? [SLIDE] : mode === 102 ? [-SLIDE] : [];
    // Added to a first way to the right, this brings the panel back to its start.
    if (this.special.isShuttling && split === 1) ways.push(-SLIDE);
    const sash = ways.length ? this.addSliding(ways.length > 1 ? 103 : mode, ways) : undefined;
    // Compared with undefined because the first sash has number 0. A panel without a way belongs
    // to the fixed parts.
    const group = this.group(sash === undefined ? 'GBR_' : 'GFA_', sash);
    if (type !== GLASS) return this.addSlim(group, path, depth, 'screen');

    this.ring(group, path, PANEL, depth);
    this.pane(
      group,
      inset(path, () => 44),
      'glass',
      [depth + 11, depth + 21],
    );
    const lock = hardware?.find(({ edge }) => edge !== undefined);
    if (!lock) return;
    // Where panels meet, both have a pull; on others it is at the side of the frame.
    const isMeeting = split < count && meets(split + 1);
    const [[x0], [x1]] = [path[0]!, path[1]!];
    // The 25 is half the width of the panel's bar, so the pull stands on its middle.
    this.addMetal(pull(), [isMeeting ? x1 - 25 : x0 + 25, depth, (bottom + top) / 2], sash);
  }

  /** @param ways in mm to the right */
  private addSliding(mode: number, ways: readonly number[]): number {
    // On a bent frame the way is an arc: 360 at a radius of 4200 gives about -4.9 degrees,
    // negative because the pivot lies indoors and the panel moves right.
    const { radius } = this.special;
    if (!radius)
      return this.addSash(mode, () => ways.map((way) => ({ duration: 0.8, offset: this.turn([way, 0, 0]) })));
    // Along a bent frame a panel turns about the middle of its curve.
    return this.addSash(201, () =>
      ways.map((way) => ({
        duration: 0.8,
        rotate: { angle: (-way / radius) * (180 / Math.PI), pivot: [this.middle, -radius, 0], axis: [0, 0, 1] },
        offset: [0, 0, 0],
      })),
    );
  }

  private addSlim(group: Group, path: readonly Place[], depth: number, coat: Coat): void {
    this.ring(group, path, SLIM_PANEL, depth);
    this.pane(
      group,
      inset(path, () => 28),
      coat,
      [depth + 6, depth + 7],
    );
  }

  private glaze(group: Group, path: readonly Place[], at: { seat: number; depth: number }): void {
    this.ring(group, path, bead(at));
    // With the inward bead, at seat 36 and depth -8, the pane begins 41 inside the path and lies
    // between 25 and 47.
    const pane = inset(path, () => at.seat + PANE.edge);
    this.pane(group, pane, 'glass', [at.depth + PANE.near, at.depth + PANE.far]);
  }

  /** @param stepsOf the movement, for each single way to open */
  private addSash(mode: number, stepsOf: (single: number) => readonly Step[]): number {
    // Mode 209 gives the steps of 201, then those of 205; a mode without an entry stands for
    // itself.
    return this.sashes.push({ mode, steps: (BOTH_WAYS[mode] ?? [mode]).flatMap(stepsOf) }) - 1;
  }

  private hingeOf(field: Field, isOutward: boolean): (single: number) => readonly Step[] {
    // For outward sashes the axis is the outdoor corner of OUTWARD_SASH, 14 inside the insert line
    // and 76 deep. For inward ones it lies 8 outside that line, in front of the frame.
    const depth = isOutward ? 76 : -15;
    const reach = isOutward ? -14 : 8;
    return (single) => {
      const isSide = isUpright(single);
      const x = isLeft(single) ? field.left + field.seats.left - reach : field.right - field.seats.right + reach;
      const isTop = single === 205 || single === 206;
      const z = isTop ? field.top - field.seats.top + reach : field.bottom + field.seats.bottom - reach;
      const angle = TURNS[single]!;
      // Sashes of one movement also have a place beside the frame, for viewers that take them off it.
      const shift = isSide ? (this.isDoor ? 30 : 80) * (isLeft(single) ? 1 : -1) : 0;
      return [
        {
          duration: Math.abs(angle) > 45 ? 1.2 : 0.8,
          rotate: {
            angle,
            pivot: this.at([isSide ? x : 0, depth, isSide ? 0 : z]),
            axis: isSide ? [0, 0, 1] : this.turn([1, 0, 0]),
          },
          offset: this.turn([shift, 0, 0]),
        },
      ];
    };
  }

  private turnCorner({ width, height }: FrameDesign, next: number): void {
    const post = this.group('GCR_');
    // The post reaches the top of the taller neighbour.
    const tall = Math.max(height, next);
    const side = width + POST_WIDTH;
    this.draw(post, 'indoor', (geometry) => geometry.pebble([width + 0.5, -10, 0], [side - 20, 30, tall], 1));
    this.draw(post, 'outdoor', (geometry) => geometry.pebble([width, 20, 0], [side, 70, tall], 1));
    this.draw(post, 'outdoor', (geometry) => geometry.pebble([width + 30, -10, 0], [side, 40, tall], 1));
    // Worked out with the old place, which the post needed too, so the place is replaced last.
    const [x, y] = this.at([width + 10, -10, 0]);
    this.place = { x, y, angle: this.place.angle - Math.PI / 2 };
  }

  private addMetal(shape: Geometry, [x, y, z]: Vector, sash?: number): void {
    // The group is always new, so its steel can be set without looking for an earlier one.
    const group = this.group('GME_', sash);
    const placed = shape.move(
      ([px, py, pz]) => this.at([px + x, py + y, pz + z]),
      (normal, [px, py, pz]) => this.turn(normal, [px + x, py + y, pz + z]),
    );
    group.coats.set('steel', placed);
  }

  private group(prefix: Group['prefix'], sash?: number): Group {
    const group: Group = { prefix, coats: new Map(), ...(sash !== undefined && { sash }) };
    this.groups.push(group);
    return group;
  }

  private ring(group: Group, path: readonly Place[], pieces: readonly Piece[], depth = 0): void {
    // Bending moves points only, so a level side needs points along its way or it would stay
    // straight. The pane is divided into as many columns to follow the bars.
    const line = this.special.radius ? cut(path) : path;
    for (const { coat, strips } of pieces) this.draw(group, coat, (geometry) => geometry.ring(line, strips), depth);
  }

  private pane(group: Group, path: readonly Place[], coat: Coat, depths: readonly [number, number]): void {
    const columns = this.special.radius ? COLUMNS : 1;
    this.draw(group, coat, (geometry) => geometry.slab(path, depths, columns));
  }

  private draw(group: Group, coat: Coat, add: (geometry: Geometry) => void, depth = 0): void {
    const drawn = new Geometry();
    add(drawn);
    const placed = drawn.move(
      ([x, y, z]) => this.at([x, y + depth, z]),
      (normal, at) => this.turn(normal, at),
    );
    const known = group.coats.get(coat);
    if (known) known.append(placed);
    else group.coats.set(coat, placed);
  }

  /** Where a point of the frame stands in the model. */
  private at([x, y, z]: Vector): Vector {
    // In a bent frame x is the length along the curve. With radius 4200 and middle 1500, the point
    // (0, 0) lands near (32, -265), while the middle stays at y 0.
    const { radius } = this.special;
    const angle = radius ? (x - this.middle) / radius : 0;
    const bent: Vector = radius
      ? [this.middle + (radius + y) * Math.sin(angle), (radius + y) * Math.cos(angle) - radius, z]
      : [x, y, z];
    const [px, py, pz] = rotate(bent, this.place.angle);
    return [px + this.place.x, py + this.place.y, pz];
  }

  /** @param at matters in bent frames only */
  private turn(direction: Vector, at?: Vector): Vector {
    // Away from the middle a surface faces another way, so normals pass their point; directions of
    // movement leave it out.
    const { radius } = this.special;
    return rotate(direction, this.place.angle - (radius && at ? (at[0] - this.middle) / radius : 0));
  }
}

/** About the upright axis. */
function rotate([x, y, z]: Vector, angle: number): Vector {
  // A positive angle turns x towards y: at 90 degrees, (1, 0) becomes (0, 1).
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return [x * cos - y * sin, x * sin + y * cos, z];
}

/** From hanging down to lying level. */
const turned = (shape: Geometry): Geometry =>
  shape.move(
    ([x, y, z]) => [-z, y, x],
    ([x, y, z]) => [-z, y, x],
  );
