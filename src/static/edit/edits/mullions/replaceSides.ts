import { AreaBuildUtil } from '@edit/document/graph/AreaBuildUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { type BarEdge, FrameBarUtil } from './FrameBarUtil';

type Sides = readonly BarEdge[];

/**
 * Puts sides of a frame with their bars in the place of others, and lets all that lies or ends on those go on to them.
 * @param joined the new ones in the order in which a bar that ends on both chooses
 */
export function replaceSides(plan: ProjectData, area: AreaData, old: Sides, now: Sides, joined: Sides): void {
  register(area, now);
  arrange(area, old, now);
  for (const { edge } of old)
    for (const child of edge.children?.toArray() ?? []) child.parent = nearest(now, [child.p1, child.p2]);
  linkEnds(area, old, now);
  const bars = old.flatMap((each) => each.bars);
  for (const bar of bars) PartUtil.removeData(bar);
  // Other parts on the frame's side, such as hardware, stay there.
  for (const { edge } of old) for (const part of edge.parts) part.edge = longest(now);
  FrameBarUtil.rejoin(plan, bars, joined);
  for (const { edge } of old) EdgeUtil.removeData(edge, false);
}

function register(area: AreaData, sides: Sides): void {
  for (const { edge, bars } of sides) {
    edge.area = area;
    EdgeUtil.registData(edge);
    for (const bar of bars) {
      PartUtil.createView(bar);
      PartUtil.registData(bar);
    }
  }
}

/** The new sides stand where the old ones stood in the frame's outline. */
function arrange(area: AreaData, old: Sides, now: Sides): void {
  const gone = edgesOf(old);
  const others = area.edges.filter((edge) => !gone.has(edge));
  // The last side may be cut, and its second piece then begins the list.
  const at = Math.min(area.edges.indexOf(old[0]!.edge), others.length);
  AreaBuildUtil.arrange(area, [...others.slice(0, at), ...edgesOf(now), ...others.slice(at)]);
}

/** Other mullions may end on the same side, and cut it. */
function linkEnds(area: AreaData, old: Sides, now: Sides): void {
  const gone = edgesOf(old);
  for (const vertex of AreaUtil.retrieveAllVertices(area)) {
    const { lapEdge, leftEdge, rightEdge } = vertex;
    if (lapEdge && gone.has(lapEdge)) vertex.lapEdge = nearest(now, [vertex]);
    if (leftEdge && gone.has(leftEdge)) vertex.leftEdge = area.edges.find(({ p2 }) => p2 === vertex) ?? null;
    if (rightEdge && gone.has(rightEdge)) vertex.rightEdge = area.edges.find(({ p1 }) => p1 === vertex) ?? null;
  }
}

const edgesOf = (sides: Sides): Set<EdgeData> => new Set(sides.map(({ edge }) => edge));

function nearest(sides: Sides, points: readonly (PointLike | null)[]): EdgeData {
  const away = ({ geom }: EdgeData): number =>
    points.reduce((sum, point) => sum + (point ? ShapeSectionUtil.distance(geom, point) : 0), 0);
  return [...edgesOf(sides)].reduce((best, edge) => (away(edge) < away(best) ? edge : best));
}

const longest = (sides: Sides): EdgeData => [...edgesOf(sides)].sort((a, b) => b.length - a.length)[0]!;
