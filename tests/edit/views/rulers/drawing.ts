/*
 * Builds small plans for tests straight from records, without a catalog and without the edit
 * commands. Points, edges and areas are written as raw data, handed to the document's own
 * utilities, and read back as parts of the open plan. Frames come first; mullions and sashes then
 * divide the areas of a frame, and a later mullion looks for its opening among the pieces that
 * earlier ones have left. One counter numbers frames and mullions, which keeps their ids apart.
 */
import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { AreaCode } from '@edit/document/codes/AreaCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { openPlan } from '@tests/fixtures/plans';

type Corner = readonly [x: number, y: number];

/** Draws frames and mullions by their points alone; the plan has no catalog. */
export class Drawing {
  /**
   * The utilities below are given no plan, yet add() looks for its result in this one, so it has
   * to stay the open plan while drawing goes on.
   */
  readonly plan: ProjectData = openPlan({ vertexes: [], edges: [], areas: [], parts: [] });
  private count = 0;

  /** @param corners clockwise from the lower left one */
  frame(corners: readonly Corner[], more: JsonMap = {}): PartFrameData {
    const n = this.count++;
    const ids = corners.map((_, i) => `f${n}v${i}`);
    const edges = corners.map((_, i) => `f${n}e${i}`);
    // Edge i runs from corner i to the next one, and the remainder closes the outline: with four
    // corners, edge 3 leads from corner 3 back to corner 0. The second coordinate of a corner is
    // stored as z. What is in "more" overrides the part's fields, but it must not change the id,
    // by which the part is looked up afterwards.
    const file = {
      vertexes: corners.map(([x, z], i) => ({ id: ids[i], x, z })),
      edges: edges.map((id, index) => ({
        id,
        index,
        code: 0,
        p1ID: ids[index],
        p2ID: ids[(index + 1) % ids.length],
        areaID: `f${n}a`,
      })),
      areas: [{ id: `f${n}a`, code: AreaCode.TOP, vertex: ids, edge: edges, main: n === 0 }],
      parts: [{ id: `f${n}`, code: 'frame', areaID: `f${n}a`, ...more }],
    };
    return this.add(file, `f${n}`) as PartFrameData;
  }

  window(width: number, height: number, x = 0, y = 0, more: JsonMap = {}): PartFrameData {
    const [right, bottom] = [x + width, y + height];
    return this.frame([[x, bottom], [x, y], [right, y], [right, bottom]], more); // prettier-ignore
  }

  /** Divides the opening that the mullion's middle lies in. */
  mullion(frame: PartFrameData, [x1, y1]: Corner, [x2, y2]: Corner, more: JsonMap = {}): PartStickData {
    const n = this.count++;
    const file = {
      vertexes: [
        { id: `s${n}v0`, x: x1, z: y1, hostEdgeID: `s${n}e` },
        { id: `s${n}v1`, x: x2, z: y2, hostEdgeID: `s${n}e` },
      ],
      edges: [{ id: `s${n}e`, code: 0, p1ID: `s${n}v0`, p2ID: `s${n}v1` }],
      parts: [{ id: `s${n}`, code: 'stick', parentID: frame.id, edgeID: `s${n}e`, ...more }],
    };
    const stick = this.add(file, `s${n}`) as PartStickData;
    const middle = { x: (x1 + x2) / 2, y: (y1 + y2) / 2 };
    // The middle has to lie strictly inside an opening's bounds; on a border none is found and the
    // next step throws. In a window of 1500 x 1200, a mullion from (600, 1200) to (600, 0) has its
    // middle at (600, 600).
    const opening = openings(frame.area!).find(({ bounds }) => {
      const { left, top, right, bottom } = bounds;
      return left < middle.x && middle.x < right && top < middle.y && middle.y < bottom;
    })!;
    const { plan } = this;
    opening.splits = [stick.edge!];
    // Collected before the split, so the list holds the undivided edges, the new mullion's among
    // them, and not the pieces made below.
    const whole = plan.edges.toArray().filter((edge) => !edge.parent);
    for (const piece of AreaUtil.splitData(opening, stick.edge!)) {
      piece.parent = opening;
      AreaUtil.registData(piece);
      // Ties a piece to the undivided edge it is part of: the stretch from 0 to 600 of a frame's
      // top edge gets that whole edge as its parent.
      for (const edge of piece.edges) edge.parent = whole.find((line) => liesOn(edge, line))!;
    }
    return stick;
  }

  /** Fills the whole frame with sashes side by side. */
  leaf(frame: PartFrameData, numSplits: number, more: JsonMap = {}): PartData {
    const area = frame.area!;
    // The template holds nothing but the number of splits; divideLeaf must not need more of it
    // here.
    const { edges, areas } = AreaUtil.divideLeaf(area, { numSplits } as TemplateLeafData);
    for (const edge of edges) EdgeUtil.registData(edge);
    for (const { p1, p2 } of edges) for (const end of [p1!, p2!]) VertexUtil.registData(end);
    for (const piece of areas) AreaUtil.registData(piece);
    area.splits = edges;
    // The id comes from the frame, so a second leaf in the same frame needs an id of its own in
    // "more".
    return this.part({ id: `${frame.id}-leaf`, code: 'leaf', parentID: frame.id, areaID: area.id, ...more });
  }

  /** Adds part records below the frame, such as leaves. */
  part(raw: JsonMap): PartData {
    return this.add({ parts: [raw] }, String(raw.id));
  }

  private add(file: Partial<Record<string, JsonMap[]>>, id: string): PartData {
    // Edges name their vertexes, areas name both, and parts name an area or an edge, so the
    // records go in by this order. Kinds that the file lacks are passed over.
    for (const raw of file.vertexes ?? []) VertexUtil.retrieveData(raw);
    for (const raw of file.edges ?? []) EdgeUtil.retrieveData(raw);
    for (const raw of file.areas ?? []) AreaUtil.retrieveData(raw);
    for (const raw of file.parts ?? []) PartUtil.registData(PartUtil.createData(raw));
    return this.plan.parts.get(id)!;
  }
}

function openings(area: AreaData): AreaData[] {
  // Gives the undivided areas at the ends of the tree: if A and B are the halves of a frame and B
  // is divided into C and D, the result is A, C and D.
  return area.children?.flatMap(openings) ?? [area];
}

function liesOn({ p1, p2 }: EdgeData, line: EdgeData): boolean {
  return [p1!, p2!].every((end) => Point2DUtil.between(end, line.p1!, line.p2!, 1));
}
