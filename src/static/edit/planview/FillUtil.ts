/*
 * Turns the edges of a pane's outline into a dimensioned picture and returns its address. Edges
 * become sides in mm, their points give a bounding box, and a frame built from that box maps mm to
 * pixels on one shared sheet that the helper functions draw on in turn. Outline, sizes, arcs and
 * angles are measured in mm and placed through the frame, while holes are worked out directly in
 * sheet pixels from the frame's borders and scale.
 */
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { LayoutEdge } from '@edit/document/graph/LayoutData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Sheet, upright } from './Sheet';

const QUARTER = Math.PI / 2;
/** Sides and arcs shorter than this have no size, in mm. */
const SHORTEST = 5;
/** Between points of an arc, in mm. */
const STEP = 5;
/** From a corner to its angle, in mm. */
const INSIDE = 60;
/** Room for sizes around the pane, in px. */
const MARGIN = 60;
const GLASS = '#d9ffff';
const HOLE = '#ff0000';

/**
 * One stretch of the outline in mm; a null arc means that it runs straight from start to end.
 */
interface Side {
  readonly start: PointLike;
  readonly end: PointLike;
  readonly arc: Arc2D | null;
}

/** Places a pane on the sheet: it is never enlarged, and its y points upward. */
class Frame {
  readonly scale: number;
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;

  constructor(
    private readonly box: { readonly x: number; readonly y: number; readonly width: number; readonly height: number },
    width: number,
    height: number,
  ) {
    // The tighter direction decides. A box of 1000 by 800 mm on 500 by 500 px gives min(0.44,
    // 0.55, 1) = 0.44, so left is 30, right 470, top 74 and bottom 426.
    this.scale = Math.min((width - MARGIN) / box.width, (height - MARGIN) / box.height, 1);
    this.left = (width - box.width * this.scale) / 2;
    this.top = (height - box.height * this.scale) / 2;
    this.right = this.left + box.width * this.scale;
    this.bottom = this.top + box.height * this.scale;
  }

  /**
   * An arrow property keeps its `this` when handed bare to `map`, as the callers do.
   */
  place = ({ x, y }: PointLike): PointLike => ({
    x: this.left + (x - this.box.x) * this.scale,
    y: this.bottom - (y - this.box.y) * this.scale,
  });
}

/** Draws panes for the glass workshop: outline, sizes, angles and holes. */
export class FillUtil extends NoInstance {
  /**
   * The drawing as the address of a picture; none for a plain rectangle.
   * @param edges of the outline, in mm, y upward
   * @param force draws also a plain rectangle
   */
  static drawProcess(
    edges: readonly LayoutEdge[],
    title: string,
    width = 500,
    height = 500,
    holes: readonly JsonMap[] = [],
    force = false,
  ): string | null {
    const sides = edges.map(sideOf);
    // An arc gives up its last point because the next side brings it as its start. The edges must
    // therefore follow one another around the outline.
    const points = sides.flatMap(({ arc, start }) => (arc ? Arc2DUtil.points(arc, STEP).slice(0, -1) : [start]));
    const outline = new Polygon2D(points);
    const box = Polygon2DUtil.bounds(outline);
    // Only a rectangle parallel to the axes fills its bounding box. Cutting a 100 by 100 mm
    // triangle off a 1000 by 800 mm pane leaves 795000 of 800000, so that pane is not plain.
    const isPlain = MathUtil.equal(Math.abs(Polygon2DUtil.acreage(outline)), box.width * box.height, 2);
    // Fewer than three points give null even with `force`, since they enclose no area.
    if (points.length < 3 || (!holes.length && !force && sides.every(({ arc }) => !arc) && isPlain)) return null;

    const sheet = new Sheet();
    const frame = new Frame(box, width, height);
    // The glass goes first, so that its fill does not cover holes and texts.
    sheet.polygon(points.map(frame.place), { fill: GLASS });
    for (const hole of holes) drawHole(sheet, frame, hole);
    drawAngles(sheet, frame, sides);
    // Sizes stand outside, whichever way the outline runs.
    const away = Polygon2DUtil.clockwise(new Polygon2D(points.map(frame.place))) ? 1 : -1;
    for (const side of sides) {
      // For an arc this is the chord, not the length along the curve.
      const length = Point2DUtil.distance(side.start, side.end);
      if (length < SHORTEST) continue;
      // With only two sides the other one is taken as the chord, so the arc draws none of its own.
      if (side.arc) drawArc(sheet, frame, side, side.arc, sides.length === 2);
      else sheet.dimension(frame.place(side.start), frame.place(side.end), String(MathUtil.float(length, 1)), 8 * away);
    }
    const { left, right, top, bottom } = frame;
    // Through the middle of a half-moon runs its height.
    const aside = sides.length === 2 ? 18 : 0;
    sheet.text(title, { x: left + 0.3 * (right - left) - aside, y: (top + bottom) / 2 });
    return sheet.toURL();
  }
}

function sideOf({ clockwise, code, cx, cz, ex, ez, sx, sz }: LayoutEdge): Side {
  const [start, end] = [
    { x: sx, y: sz },
    { x: ex, y: ez },
  ];
  // An arc without a centre is treated as a straight side.
  const isArc = code === EdgeCode.ARC && cx !== undefined && cz !== undefined;
  return { start, end, arc: isArc ? new Arc2D(start, end, { x: cx, y: cz }, clockwise ?? true) : null };
}

function drawArc(sheet: Sheet, frame: Frame, { start, end }: Side, arc: Arc2D, isHalfMoon: boolean): void {
  const chord = Point2DUtil.distance(start, end);
  const middle = Point2DUtil.interpolate(start, end, 0.5);
  // The mean of both angles hits the middle of the arc only if they count on without a jump at the
  // full turn.
  const apex = Point2DUtil.offset(arc.center, (arc.__radianStart + arc.__radianEnd) / 2, arc.a);
  const [from, to, foot, top] = [start, end, middle, apex].map(frame.place) as [
    PointLike,
    PointLike,
    PointLike,
    PointLike,
  ];
  if (!isHalfMoon) sheet.line([from, to], { dash: 5 });
  sheet.line([foot, top], { dash: 5 });
  // Taken in mm before scaling. A half circle of radius 500 has L of about 1570.8, with H and R
  // both 500.
  const [length, height, radius] = [Arc2DUtil.Length(arc), Point2DUtil.distance(middle, apex), arc.a].map((value) =>
    MathUtil.float(value, 1),
  );
  const angle = upright(Point2DUtil.angle(from, to));
  // Measured between placed points, because y runs downward on the sheet.
  const out = Point2DUtil.angle(foot, top);
  sheet.text(`L=${length},C=${MathUtil.float(chord, 1)}`, Point2DUtil.offset(top, out, 12), { size: 16, angle });
  sheet.text(`H=${height},R =${radius}`, Point2DUtil.offset(top, out, -18), { size: 14, angle });
}

/** The smaller angle of each corner between two straight sides. */
function drawAngles(sheet: Sheet, frame: Frame, sides: readonly Side[]): void {
  sides.forEach((side, i) => {
    // For the first side `at(-1)` wraps around to the last, which closes the outline.
    const before = sides.at(i - 1)!;
    const [at, next, last] = [side.start, side.end, before.start];
    // The third length catches sides that fold back onto each other.
    const lengths = [Point2DUtil.distance(at, next), Point2DUtil.distance(at, last), Point2DUtil.distance(last, next)];
    if (side.arc || before.arc || Math.min(...lengths) < SHORTEST) return;
    const [a, b] = [Point2DUtil.angle(at, last), Point2DUtil.angle(at, next)];
    const turn = MathUtil.moduloAngle(b - a, true);
    // With a = 0° and b = 270° the turn is 270°, so 90° is written, at 0 + 135 + 180 = 315°,
    // midway between the two sides.
    const [angle, middle] = turn > Math.PI ? [2 * Math.PI - turn, a + turn / 2 + Math.PI] : [turn, a + turn / 2];
    const text = `${MathUtil.float(MathUtil.radianToAngle(angle), 1)}°`;
    // The offset is in mm and shrinks with the pane: at scale 0.44 the text stands 26.4 px from
    // the corner.
    sheet.text(text, frame.place(Point2DUtil.offset(at, middle, INSIDE)));
  });
}

/** A hole with its distances from the two sides that its place is measured from, and its size. */
function drawHole(sheet: Sheet, frame: Frame, hole: JsonMap): void {
  // The cast checks nothing. Both offsets are needed, as well as `r` for type 0 or `width` and
  // `height` for type 1; a missing one turns coordinates into NaN.
  const { height, offRealH, offRealV, r, type, width } = hole as Record<string, number>;
  const position = String(hole.position);
  const { bottom, left, right, scale, top } = frame;
  // A position without these characters counts as right and bottom.
  const [fromLeft, fromTop] = [position.includes('左'), position.includes('上')];
  // Measured from the bounding box, even where the outline is slanted. With borders at 30 and 470
  // and scale 0.44, an offset of 100 mm gives x = 74 from the left or 426 from the right.
  const x = fromLeft ? left + offRealH! * scale : right - offRealH! * scale;
  const y = fromTop ? top + offRealV! * scale : bottom - offRealV! * scale;
  const show = (value: number): string => String(MathUtil.float(value, 2));
  const look = { color: '#ffffff', fill: HOLE };
  // Towards the middle of the pane there is room for the size.
  const [h, v] = [fromLeft ? 1 : -1, fromTop ? 1 : -1];
  if (type === 0) {
    const radius = r! * scale;
    sheet.circle({ x, y }, radius, look);
    // `h` reverses this line and thereby the side its offset falls on; multiplying by `h` again
    // cancels that, so `v` alone decides.
    sheet.dimension({ x, y: y + v * radius }, { x: x + h * radius, y: y + v * radius }, show(r!), -8 * h * v, 15);
  } else if (type === 1) {
    const [halfW, halfH] = [(width! * scale) / 2, (height! * scale) / 2];
    const corner = (dx: number, dy: number): PointLike => ({ x: x + dx * halfW, y: y + dy * halfH });
    sheet.polygon([corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)], look);
    sheet.dimension(corner(-1, v), corner(1, v), show(width!), -8 * v, 15);
    sheet.dimension(corner(h, -1), corner(h, 1), show(height!), 8 * h, 15);
  }
  // Each entry holds the point on the border, the distance in mm and the arrow's direction. Since
  // y grows downward, -QUARTER points up.
  const sides: readonly (readonly [PointLike, number, number])[] = [
    [{ x: fromLeft ? left : right, y }, offRealH!, fromLeft ? Math.PI : 0],
    [{ x, y: fromTop ? top : bottom }, offRealV!, fromTop ? -QUARTER : QUARTER],
  ];
  for (const [side, distance, direction] of sides) {
    sheet.line([{ x, y }, side]);
    sheet.arrow(side, direction, 6);
    const middle = Point2DUtil.interpolate({ x, y }, side, 0.5);
    sheet.text(show(distance), middle, { size: 16, angle: upright(direction), align: 'above' });
  }
}
