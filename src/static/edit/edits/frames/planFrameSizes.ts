import { EdgeCode } from '@edit/codes/EdgeCode';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeLapUtil } from '@edit/document/graph/EdgeLapUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VertexChangeCommand } from './VertexChangeCommand';

/** A dimension of a frame: a typed length moves the line at b, measured from a. Places in mm on the sketch. */
export interface FrameSize {
  readonly axis: Axis;
  readonly a: number;
  readonly b: number;
  /** What stands next beyond b; not a number when the frame ends there. */
  readonly c: number;
  /** It measures from b to c: the line moves, and c stays. */
  readonly prev: boolean;
}

const OUT_OF_RANGE = '尺寸超出了限制范围！';

/** What changes when a length is typed into a dimension of a frame. */
export interface SizePlan {
  /** One for each frame that takes part, in the order of the row that they stand in. */
  readonly changes: readonly VertexChangeCommand[];
  /** Why others don't, in the words for the user. */
  readonly refusals: readonly string[];
}

/**
 * Frames that are joined side by side have their height in common, and those one above the other their width: where they
 * measure the same, they change together. A mullion's place is carried over to all of them that have one there. Nothing
 * changes when the frame that was measured can't.
 * @param old the length that the dimension had, in mm
 */
export function planFrameSizes(frame: PartFrameData, size: FrameSize, old: number, typed: number): SizePlan {
  const { a, axis, b, c, prev } = size;
  const length = prev ? c - a - typed : typed;
  const whole = sizeOf(frame, axis);
  const isWhole = MathUtil.equal(whole, old, 1);
  const stretch = { min: a, pos: b, ...(Number.isNaN(c) ? {} : { max: c }) };
  const changes: VertexChangeCommand[] = [];
  const refusals: string[] = [];
  for (const each of FrameUtil.getFrameByAxis(frame, axis)) {
    const own = sizeOf(each, axis);
    if (MathUtil.equal(own, old, 1) !== isWhole) continue;
    // One that ends where the other is divided keeps its size, on whichever side of the line it stands.
    if (!isWhole && each !== frame && endsAt(each, axis, b)) continue;
    const refusal = refuse(each, size, isWhole, length - (b - a));
    if (refusal) refusals.push(refusal.text);
    else changes.push(new VertexChangeCommand(each, axis, length, { stretch, inputNum: typed }));
    if (refusal && each === frame) return { changes: [], refusals: [refusal.text] };
    if (refusal?.forAll) break;
  }
  return changes.some((change) => change.frame === frame) ? { changes, refusals } : { changes: [], refusals };
}

const sizeOf = ({ height, width }: PartFrameData, axis: Axis): number => (axis === 'x' ? width : height);

function endsAt({ bounds }: PartFrameData, axis: Axis, place: number): boolean {
  const { bottom, left, right, top } = bounds!;
  return (axis === 'x' ? [left, right] : [top, bottom]).some((side) => MathUtil.equal(side, place, 1));
}

interface Refusal {
  readonly text: string;
  /** No other frame of the row is changed either. */
  readonly forAll?: boolean;
}

/** @param by how far the line at b would move, in mm */
function refuse(frame: PartFrameData, { axis, b }: FrameSize, isWhole: boolean, by: number): Refusal | null {
  const { area } = frame;
  if (!area) return null;
  const across = axis === 'x' ? 'vertical' : 'horizontal';
  const isThere =
    FrameUtil.getStickByDirection(frame, across, b).length ||
    FrameUtil.checkAxisArea(frame, across, b) ||
    // Ends of slanting mullions, and the lines between sashes that have widths of their own.
    AreaUtil.retrieveAllVertices(area).some((end) => end.showInRuler && MathUtil.equal(end[axis], b, 2));
  if (!isWhole && !isThere) return { text: '没有找到要修改的对象' };
  if (!area.numChildren && !area.hasLeafOrFan) return null;
  const edges = EdgeUtil.retrieveEdgesInArea(area, { wholeOnly: true });
  const { bottom, right } = area.bounds;
  if (MathUtil.equal(b, axis === 'x' ? right : bottom, 2)) {
    const bent = edges.some((edge) => isArc(edge) && EdgeLapUtil.isLaped(edge));
    return bent ? { text: '请删除弧形框梃上的搭接梃再调整尺寸！' } : null;
  }
  const moving = edgesAt(area, edges, axis, b);
  for (const edge of moving) {
    if (isSlant(edge) && EdgeLapUtil.isLaped(edge))
      return { text: '请删除异形框梃上的搭接梃再调整尺寸！', forAll: true };
    if (EdgeLapUtil.findLapEdges(edge).some(isSlant))
      return { text: '请删除梃上的搭接异形梃再调整尺寸！', forAll: true };
  }
  const fits = EdgeChangeUtil.calculateEdgePositionChangable(moving, area, axis, by, b);
  return fits ? null : { text: OUT_OF_RANGE };
}

/** Edges that end on the line. */
function edgesAt(area: AreaData, edges: readonly EdgeData[], axis: Axis, place: number): EdgeData[] {
  const ends = AreaUtil.retrieveAllVertices(area).filter((vertex) => MathUtil.equal(vertex[axis], place, 1));
  return [...new Set(edges.filter(({ p1, p2 }) => ends.some((end) => end === p1 || end === p2)))];
}

const isSlant = ({ code, direction }: EdgeData): boolean => code === EdgeCode.ARC || direction === 'oblique';
