import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isArc } from '@edit/document/graph/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import type { PointLike } from '@edit/geometry/plane/Point';

export type CutAxis = 'x' | 'y';

/** One edge material that a cut meets. */
export interface CrossData {
  readonly axis: CutAxis;
  /** Its profiles are met in the opposite order. */
  readonly flip: boolean;
  /** Along the cut, in mm. */
  readonly place: number;
  /** Of the profiles, by the base line of the bar, in mm. */
  readonly offset: number;
  /** Index of the edge. */
  readonly position: number;
  readonly sapwood: SapwoodData;
  /** Ids, in order; a profile that two edges share comes once. */
  readonly profiles: readonly string[];
}

/** Everything that a straight cut through the design meets. */
export class CrossCutData {
  readonly crosses: CrossData[] = [];
  /** Places whose bar is listed already, with its frame. */
  private readonly listed = new Map<number, unknown>();

  /**
   * @param axis the coordinate that is the same along the cut: "y" for a level one
   * @param at its value, in mm
   */
  constructor(
    plan: ProjectData,
    readonly axis: CutAxis,
    at: number,
  ) {
    const parallel = axis === 'y' ? 'horizontal' : 'vertical';
    const edges = plan.edges.toArray().filter(({ direction, split }) => split < 0 && direction !== parallel);
    for (const edge of edges.sort((a, b) => a.level - b.level)) this.cut(edge, at);
  }

  private cut(edge: EdgeData, at: number): void {
    const own = Object.entries(edge.sapwoods).flatMap(([kind, found]) =>
      kind === 'hasEmpty'
        ? []
        : found && typeof found === 'object' && !('group' in found)
          ? Object.values(found)
          : [found],
    ) as (SapwoodData | false)[];
    const [bar, ...others] = PartUtil.retrieveEdgeParts(edge);
    const isAlone = !own.length && !others.length;
    const shared = isAlone && isPart(bar, PartCode.SECTION_FRAME, PartCode.SECTION_STICK) ? bar.sapwood : null;
    for (const point of crossings(edge, this.axis, at)) {
      const place = MathUtil.float(point[this.axis === 'y' ? 'x' : 'y'], 1);
      if (shared && !this.crosses.some((cross) => cross.sapwood === shared && cross.place === place))
        this.crosses.push(this.createCrossData(place, edge, shared));
      for (const sapwood of own) if (sapwood) this.crosses.push(this.createCrossData(place, edge, sapwood));
    }
  }

  private createCrossData(place: number, edge: EdgeData, sapwood: SapwoodData): CrossData {
    const { axis, listed } = this;
    const degrees = MathUtil.moduloAngle(MathUtil.radianToAngle(edge.angle));
    const isForth = axis === 'y' ? degrees === 0 || degrees >= 180 : degrees >= 270 || degrees < 90;
    const flip = isForth !== ['0', '1'].includes(sapwood.position);
    const main = PartUtil.retrieveSectionMainByEdge(edge, 0, { superParts: true }) as
      (PartSectionData & { baseline?: number }) | null;
    const share = main?.baseline ?? 0;
    const offset = main ? -main.land * (isPart(main, PartCode.SECTION_STICK) && flip ? 1 - share : share) : 0;
    const found = SapwoodUtil.retrieveProfilesByEdge(edge, sapwood.track, sapwood.type);
    const profiles = found.map(({ id }) => id).sort((a, b) => Number(a) - Number(b));
    const [first] = PartUtil.retrieveSapwoodParts(edge, 1);
    if (isPart(first, PartUtil.SECTIONS, PartUtil.FILLS) && first.profile) {
      // Two areas that share a bar list it once.
      if (listed.has(place)) drop(profiles, first.profile.id);
      if (listed.get(place) === first.frame && listed.has(place)) drop(profiles, first.profile.id);
      if (!listed.has(place)) listed.set(place, first.frame);
    }
    return { axis, flip, place, offset, position: edge.index, sapwood, profiles };
  }
}

function drop(ids: string[], id: string): void {
  const at = ids.indexOf(id);
  if (at >= 0) ids.splice(at, 1);
}

function crossings(edge: EdgeData, axis: CutAxis, at: number): PointLike[] {
  const line = axis === 'y' ? new Line2D(0, 1, -at) : new Line2D(1, 0, -at);
  if (isArc(edge)) return Arc2DUtil.intersectLine(edge.geom, line) ?? [];
  const hit = edge.p1 && edge.p2 && Line2DUtil.intersectSegment(line, edge.p1, edge.p2);
  return hit ? [hit] : [];
}
