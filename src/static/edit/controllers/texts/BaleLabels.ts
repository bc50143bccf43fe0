import { childrenOf, isPart } from '@edit/codes/kinds';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isArc, isComplex } from '@edit/document/graph/kinds';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';

/** Where the number of a part stands. */
export interface BaleLabel {
  readonly part: PartData;
  /** In mm on the sketch. */
  readonly place: PointLike;
  /** How many other numbers stand below it; none for a number that stands right on its place. */
  readonly row: number | null;
  /** How wide a number may be, in mm: it stays within its bar, and beside the name and the handle of its pane. */
  readonly room?: number;
}

/** What is seen of the sashes that lie behind each other. */
interface Pane {
  readonly fans: readonly PartFanData[];
  readonly bounds: Rectangle;
  readonly outline: readonly PointLike[];
}

type Half = 'left' | 'right';

/** From the corner of a frame without a filling. */
const INSIDE = 140;
/** From the end of a corner post. */
const BESIDE = 180;
/** Share of a pane's width between its side and a number. No symbol of an opening comes near its foot there. */
const ASIDE = 0.3;
/** Half a number, in mm. */
const WIDE = 50;
/** Of a pane, for the width of a number: from there on it gets in the way of the name and the handle's height. */
const ROOM = { across: 0.21, down: 0.29 };
/** Along a mullion: handles sit at its middle. */
const ALONG = 0.25;

/** Finds the places of part numbers, where they cover neither bars nor rulers. */
export class BaleLabels extends NoInstance {
  /** Frames on the left half of their lowest pane on the left, sashes on the right half of their own. */
  static ofFrame(frame: PartFrameData): BaleLabel[] {
    const { bounds } = frame;
    if (!bounds) return [];
    const { left, bottom } = bounds;
    const panes = PartUtil.retrieveLeafsInFrame(frame).flatMap((leaf) => panesOf(PartUtil.retrieveFansByLeaf(leaf)));
    const distance = ({ bounds: pane }: Pane): number => Math.hypot(pane.left - left, pane.bottom - bottom);
    const [pane] = [...panes].sort((a, b) => distance(a) - distance(b));
    const away = (corner: PointLike): number => Math.hypot(corner.x - left, corner.y - bottom);
    // The lower left corner may be cut off.
    const [corner] = pane ? [] : [...(frame.area?.vertexPoints ?? [])].sort((a, b) => away(a) - away(b));
    const { x, y } = corner ?? { x: left, y: bottom };
    const place = pane ? footOf(pane, 'left') : { x: x + INSIDE, y: y - INSIDE };
    return [{ part: frame, place, row: 0, room: pane && roomIn(pane) }, ...panes.flatMap(BaleLabels.ofPane)];
  }

  /** Sashes that lie behind each other have their numbers above each other. */
  static ofPane(this: void, pane: Pane): BaleLabel[] {
    const place = footOf(pane, 'right');
    const room = roomIn(pane, pane.fans.length);
    return pane.fans.map((part, row) => ({ part, place, row, room }));
  }

  static ofStick(this: void, stick: PartStickData): BaleLabel[] {
    const place = BaleLabels.stickCenterEdge(stick);
    const { thickness: room = 0 } = barOf(stick) ?? {};
    return place ? [{ part: stick, place, row: null, room }] : [];
  }

  static ofCorner(corner: PartCornerData): BaleLabel[] {
    const { center, edge, shape } = corner;
    if (!center || !edge?.p1 || !edge.p2) return [];
    const place =
      shape === 'corner_v' ? { x: center.x, y: edge.p1.y - BESIDE } : { x: edge.p2.x - BESIDE, y: center.y };
    return [{ part: corner, place, row: null, room: corner.thickness }];
  }

  /** A quarter along a mullion; of a polyline the middle of its middle piece, or where the two middle ones meet. */
  static stickCenterEdge(stick: PartStickData): PointLike | null {
    const { edge } = stick;
    if (!isComplex(edge)) return BaleLabels.findEdgeCenter(barOf(stick)?.edge ?? edge);
    const pieces = [...(edge.children?.toArray() ?? [])].sort((a, b) => a.index - b.index);
    const middle = pieces[Math.floor(pieces.length / 2)];
    return pieces.length % 2 ? BaleLabels.findEdgeCenter(middle) : (middle?.p1 ?? null);
  }

  static findEdgeCenter(edge: EdgeData | null | undefined): PointLike | null {
    if (!edge?.p1 || !edge.p2) return null;
    if (isArc(edge)) return edge.assist;
    const { p1, p2 } = edge;
    const backwards = p1.x > p2.x || (p1.x === p2.x && p1.y > p2.y);
    return Point.interpolate(p2, p1, backwards ? 1 - ALONG : ALONG);
  }
}

const barOf = ({ children }: PartStickData): PartSectionData | undefined =>
  children?.find((part) => isPart(part, PartUtil.SECTIONS));

function panesOf(fans: readonly PartFanData[]): Pane[] {
  return [...new Set(fans.map(({ split }) => split))].flatMap((place) => {
    const behind = fans.filter(({ split }) => split === place);
    const shown = behind.flatMap((fan) => {
      const { area, shapeBounds: bounds } = fan;
      const [fill] = childrenOf(fan, PartUtil.FILLS);
      return area && bounds ? [{ fans: behind, bounds, outline: fill?.shapePoints ?? area.shapePoints }] : [];
    });
    // The smallest opening is the one that all are seen through.
    return shown.sort((a, b) => a.bounds.height - b.bounds.height).slice(0, 1);
  });
}

const roomIn = ({ bounds: { height, width } }: Pane, rows = 1): number =>
  Math.min(ROOM.across * width, (ROOM.down * height) / rows);

/** On the foot of a pane, which may be cut off or round below. */
function footOf({ bounds, outline }: Pane, half: Half): PointLike {
  const { left, right, width } = bounds;
  const x = half === 'left' ? left + ASIDE * width : right - ASIDE * width;
  const feet = [-WIDE, 0, WIDE].map((by) => lowestAt(outline, x + by));
  return { x, y: Math.min(bounds.bottom, ...feet) };
}

/** Where an upright line through the outline leaves it at last; nowhere beside it. */
function lowestAt(outline: readonly PointLike[], x: number): number {
  let lowest = -Infinity;
  outline.forEach((b, i) => {
    const a = outline.at(i - 1)!;
    if (a.x <= x === b.x <= x) return;
    lowest = Math.max(lowest, a.y + ((b.y - a.y) * (x - a.x)) / (b.x - a.x));
  });
  return Number.isFinite(lowest) ? lowest : Infinity;
}
