import { SectionLayoutUtil } from '@edit/calculation/layout/SectionLayoutUtil';
import { AreaCode } from '@edit/codes/AreaCode';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { Line } from '@edit/document/profiles/ShapeLines';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { Point, PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';
import { MachiningExporter } from './MachiningExporter';
import { VariableUtil } from './VariableUtil';

/** A stretch of a bar: where it begins and ends, measured from the start of the bar, in mm. */
type Stretch = readonly [from: number, to: number];

/** Lengths that differ by less are equal, in mm. */
const TOLERANCE = 0.005;
/** More holes can only come from a mistaken formula. */
const MOST_HOLES = 10_000;

const isBelow = (length: number, limit: number): boolean => length < limit - TOLERANCE;

/** Places drain holes along bars. */
export class SectionCraftExporter extends NoInstance {
  static get project(): ProjectData | null {
    return DWConfig.instance.project.data;
  }

  /**
   * Where holes are drilled, in the plan's coordinates.
   * @param margin from the ends of a free stretch to its first and last hole
   * @param spacing between holes
   * @param leafFilter 1 only beside leaves that open, 0 only elsewhere, 2 everywhere
   * @param startCut what is left out at the start; 0 leaves out what the neighbour covers
   * @param split 1 leaves out what mullions cover
   */
  static getDrains(
    section: PartSectionData,
    margin = 0,
    spacing = 500,
    leafFilter = 2,
    startCut = 0,
    endCut = 0,
    split = 1,
  ): Point[] {
    if (!(spacing > 0)) throw new RangeError('Holes need a distance');
    const main = PartUtil.retrieveSectionMainByEdge(section.edge, section.track, { needsProfile: true });
    const line = SectionLayoutUtil.calculateBar(section)?.layout.line;
    if (!main || !line) return [];
    const run = new Vector2D(line.__start, line.__end);
    const place = (point: PointLike): number =>
      Vector2DUtil.dotProduct(run, new Vector2D(run.__start, point)) / run.length;
    const crossing = (part: PartData | null | undefined, label: string): number | null => {
      const isCut = isPart(part, PartUtil.SECTIONS) && part.profile !== null;
      const geom = isCut ? SectionCraftExporter.getPartGeom(part, label) : null;
      const point = geom && ShapeUtil.intersect(run, geom);
      return point ? place(point) : null;
    };

    const ends = [section.lapA?.part, section.lapB?.part];
    const far = ends[1]?.code.includes('frame') ? BaseLabel.XJG : BaseLabel.XFJ;
    const from = startCut || (crossing(ends[0], BaseLabel.XJG) ?? 0);
    const to = endCut ? run.length - endCut : (crossing(ends[1], far) ?? run.length);

    let stretches: Stretch[] = [[from, to]];
    for (const bar of split === 1 ? PartUtil.retrieveLappingSections(main) : []) {
      if (ends.includes(bar)) continue;
      const sides = [crossing(bar, BaseLabel.XJG), crossing(bar, BaseLabel.XFJ)];
      if (sides.includes(null)) continue;
      const [near, next] = (sides as number[]).sort((a, b) => a - b) as [number, number];
      stretches = stretches.flatMap(([start, end]): Stretch[] =>
        isBelow(near, start) || isBelow(end, next)
          ? [[start, end]]
          : [
              [start, near],
              [next, end],
            ],
      );
    }
    const at = (distance: number): Point => Point2DUtil.offset(run.__start, run.angle, distance);
    return stretches
      .filter(([start, end]) => !isBelow(end - start, 2 * margin))
      .filter(
        ([start, end]) =>
          leafFilter === 2 || SectionCraftExporter.checkLeafType(main, new Vector2D(at(start), at(end))) === leafFilter,
      )
      .flatMap(([start, end]) => spread(end - start, margin, spacing).map((distance) => at(start + distance)));
  }

  /** 1 when a leaf that opens lies beside the middle of the stretch. */
  static checkLeafType(main: PartSectionData, { __start: start, __end: end }: Vector2D): 0 | 1 {
    const { edge } = main;
    const middle = Point2DUtil.interpolate(start, end, 0.5);
    const beside = (piece: EdgeData): boolean =>
      EdgeUtil.containsVertex(piece, middle) &&
      ((piece.area?.code !== AreaCode.STICK_FAN && isActive(piece.area)) ||
        (piece.children?.toArray() ?? []).some(beside));
    return edge && (isActive(edge.area) || (edge.children?.toArray() ?? []).some(beside)) ? 1 : 0;
  }

  /** A line of the part's profile, whichever way the profile lies. */
  static getPartGeom(part: PartSectionData | null, label: string): Line | null {
    if (!part) return null;
    const reverse = SapwoodUtil.retrieveReverse(part.sapwood, part);
    const code = ShapeUtil.resolveAssist(label, ShapeUtil.resolveReverse(part, reverse));
    return ShapeUtil.getGeomSection(part, code, reverse);
  }

  /** The four numbers of "exp:psk(…)"; tells the user which of the first two can't be computed. */
  static drainDynamic(formula: string, part: PartData): number[] | null {
    const inside = /^exp:psk\((.*)\)$/.exec(formula)?.[1];
    if (inside === undefined) return null;
    const [margin = '', spacing = '', leafFilter, cut] = inside.split(',');
    const needed: number[] = [];
    for (const [i, text] of [margin, spacing].entries()) {
      const { code, data } = VariableUtil.value(text, part, SectionCraftExporter.project, 2, true);
      const value = data === null || data === '' ? NaN : Number(data);
      if (code !== 200 || Number.isNaN(value)) {
        const message = `公式：${formula}中函数psk的第${'一二'[i]}个参数不合法`;
        SectionCraftExporter.notice(new NoticeData(part, message, 'warning', '加工工艺'));
        return null;
      }
      needed.push(value);
    }
    const filter = VariableUtil.modnum(leafFilter, -1, 2);
    return [...needed, filter >= 0 && filter <= 2 ? filter : 2, VariableUtil.modnum(cut)];
  }

  /** Fills the machining record of a bar. */
  static export(section: PartSectionData, record: JsonMap): void {
    new MachiningExporter(section, record).export();
  }

  static drainEnabled({ code }: PartData): boolean {
    return ['stick', 'frame', 'fan', 'batten', 'transfer'].some((kind) => code.includes(kind));
  }

  static notice(notice: NoticeData): void {
    ReferLogics.instance.notice.tip(notice);
  }
}

const isActive = (area: AreaData | null): boolean =>
  (area && PartUtil.retrieveLeafByArea(area)?.type === LeafType.ACTIVE) ?? false;

/** Holes along a free stretch: one in the middle of a short one, two in one that has no room for a third. */
function spread(length: number, margin: number, spacing: number): number[] {
  if (isBelow(length, 2 * margin + Math.min(margin, spacing))) return [length / 2];
  if (isBelow(length, 2 * margin + 2 * spacing)) return [margin, length - margin];
  const count = Math.floor((length - 2 * margin + TOLERANCE) / spacing) + 1;
  if (count > MOST_HOLES) throw new RangeError('Too many holes');
  return Array.from({ length: count }, (_, i) => margin + i * spacing);
}
