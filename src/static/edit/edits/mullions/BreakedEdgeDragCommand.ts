import { EdgeCode } from '@edit/codes/EdgeCode';
import { AreaBuildUtil } from '@edit/document/graph/AreaBuildUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { type EndKey } from '@edit/document/graph/EdgeLapUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { linesOf } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { ShapeLines } from '@edit/document/profiles/ShapeLines';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { assign } from '@edit/framework/records/assign';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { ModuleMoveUtil } from '../frames/ModuleMoveUtil';
import { LapSlideUtil } from './LapSlideUtil';

/** A side this near to the mullion's end, in mm, is back in line with the one across it. */
const IN_LINE = 5;

/**
 * Moves a side of the frame along the mullion that ends at it. The outline gets a step there: a short edge between the
 * mullion's end, which stays, and a vertex of the side's own. Brought back into line, the outline is plain again.
 */
export class BreakedEdgeDragCommand extends DWCommand {
  /** @param offsetX in mm on the sketch, as offsetY */
  constructor(
    readonly edge: EdgeData,
    readonly stickEdge: EdgeData,
    readonly offsetX: number,
    readonly offsetY: number,
    readonly update = true,
  ) {
    super();
  }

  override get available(): boolean {
    const { area, p1, p2 } = this.edge;
    return Boolean(area && p1 && p2 && this.stickEdge.p1 && this.stickEdge.p2);
  }

  override processExecute(): void {
    const { edge, offsetX, offsetY, stickEdge } = this;
    const end = stickEdge[LapUtil.getLapKey2(edge, stickEdge) === 'lapA' ? 'p1' : 'p2']!;
    const [near, far]: [EndKey, EndKey] = edge.p1 === end || edge.p1?.breaked === end ? ['p1', 'p2'] : ['p2', 'p1'];
    const aim = { x: offsetX, y: offsetY };
    let place = this.findPlace(aim, near);
    const inLine = edge[near]!.breaked !== null && Point.distance(end, place) < IN_LINE;
    if (inLine) {
      // Exactly: the side across the mullion would be slanted otherwise.
      aim.x = offsetX + end.x - place.x;
      aim.y = offsetY + end.y - place.y;
      place = end.point;
    }
    const moved = this.shifted(aim);
    // Mullions that have cut the side since go along.
    const run = this.findRun(far);
    const cuts = run.slice(0, -1).map((side) => side[far]!);
    const last = run.at(-1)!;
    const beyond = this.findFarPlace(moved, last, far);
    const ends = this.findLappingEnds(run);
    const { frame } = edge.area!;
    const before = frame?.bounds?.clone();

    if (inLine) this.combine(end, near);
    else if (!edge[near]!.breaked) this.split(end, near);
    move(edge[near]!, place);
    move(last[far]!, beyond);
    for (const vertex of [...cuts, ...ends]) move(vertex, Line2DUtil.projectPoint(moved, vertex));
    LapSlideUtil.fitArcs(this.plan!);
    LapSlideUtil.returnToArcs(edge.area!);
    if (this.update) {
      if (!LapSlideUtil.isSound(edge.area!)) throw new RefusedError('尺寸超出了限制范围！');
      if (frame && before) ModuleMoveUtil.followSides(frame, before);
      this.logics.project.updateDesign({ placeTexts: true });
    }
  }

  private shifted({ x, y }: PointLike): Vector2D {
    const { start, end } = this.edge.chord;
    return new Vector2D(start.x + x, start.y + y, end.x + x, end.y + y);
  }

  /** Where the moved side meets the mullion. */
  private findPlace(by: PointLike, near: EndKey): Point {
    return Line2DUtil.intersect(this.shifted(by), this.stickEdge.chord) ?? this.edge[near]!.point;
  }

  /** The side with all that goes on straight from it, away from the mullion. */
  private findRun(far: EndKey): EdgeData[] {
    const run = [this.edge];
    for (let next = beside(this.edge, far); EdgeUtil.coincidence(next, this.edge); next = beside(next, far)) {
      if (run.includes(next)) break;
      run.push(next);
    }
    return run;
  }

  /** The other end slides along the next side. */
  private findFarPlace(moved: Vector2D, last: EdgeData, far: EndKey): PointLike {
    const next = beside(last, far);
    const other = last[far]!;
    const { u, v } = this.stickEdge.chord;
    const along = new Vector2D(other.x, other.y, other.x + u, other.y + v);
    const reference = far === 'p2' ? moved.end : moved.start;
    return ShapeLines.intersect(next.geom, moved, reference) ?? Line2DUtil.intersect(moved, along) ?? other;
  }

  /** Ends of mullions on the moved sides. */
  private findLappingEnds(run: readonly EdgeData[]): VertexData[] {
    const { frame } = this.edge.area!;
    const edges = frame ? EdgeUtil.retrieveStickEdgesInFrame(frame) : [];
    const lines = edges.flatMap(linesOf);
    const ends = lines.flatMap(({ p1, p2 }) => [p1, p2]).filter((end) => end !== null);
    return [...new Set(ends)].filter((end) => end.lapEdge && run.includes(end.lapEdge));
  }

  private split(end: VertexData, near: EndKey): void {
    const { edge, stickEdge } = this;
    const area = edge.area!;
    const corner = edge[near]!;
    const { x, y } = corner;
    const step = VertexUtil.createData({ type: 'area', typeID: area.id });
    assign(step, { x, y, breaked: corner, lapEdge: stickEdge });
    VertexUtil.registData(step);
    const [p1, p2] = near === 'p2' ? [step, corner] : [corner, step];
    const riser = assign(EdgeUtil.createData({ code: EdgeCode.LINE }), { p1, p2, area });
    EdgeUtil.registData(riser, false);
    this.reconnect(near, step);
    const at = area.edges.indexOf(edge) + (near === 'p2' ? 1 : 0);
    const place = at || area.edges.length; // the first side stays the first
    this.arrange(area, [...area.edges.slice(0, place), riser, ...area.edges.slice(place)]);
    end.dragSplit = true;
  }

  private combine(end: VertexData, near: EndKey): void {
    const { edge } = this;
    const area = edge.area!;
    const step = edge[near]!;
    const riser = area.edges.find(({ p1, p2 }) => (p1 === step && p2 === end) || (p1 === end && p2 === step));
    this.reconnect(near, end);
    this.arrange(
      area,
      area.edges.filter((side) => side !== riser),
    );
    if (riser) EdgeUtil.removeData(riser, false);
    VertexUtil.removeData(step);
    end.dragSplit = false;
  }

  /** Lets the side, and the areas along it, end at another vertex. */
  private reconnect(near: EndKey, to: VertexData): void {
    const { edge } = this;
    const from = edge[near];
    edge[near] = to;
    for (const area of this.areasBeside())
      for (const side of area.edges) for (const key of ['p1', 'p2'] as const) if (side[key] === from) side[key] = to;
  }

  private arrange(area: AreaData, edges: readonly EdgeData[]): void {
    AreaBuildUtil.arrange(area, edges);
    for (const each of this.areasBeside()) AreaBuildUtil.arrange(each, each.edges);
  }

  private areasBeside(): ReadonlySet<AreaData> {
    const areas = piecesOf(this.edge).map(({ area }) => area);
    return new Set(areas.filter((area) => area !== null && area !== this.edge.area) as AreaData[]);
  }
}

/** The side of the same area that goes on at that end. */
function beside(edge: EdgeData, end: EndKey): EdgeData {
  const { edges } = edge.area!;
  return edges.at((edges.indexOf(edge) + (end === 'p2' ? 1 : -1)) % edges.length)!;
}

/** Also those that a divided leaf has. */
function piecesOf(edge: EdgeData): EdgeData[] {
  const pieces = edge.children?.toArray() ?? [];
  return [...pieces, ...pieces.flatMap(piecesOf)];
}

function move(vertex: VertexData, { x, y }: PointLike): void {
  vertex.x = x;
  vertex.y = y;
}
