import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { TemplateStickFanData } from '@edit/catalog/templates/TemplateStickFanData';
import { asPart, isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { SapwoodType } from '@edit/codes/SapwoodType';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import type { PartStickFanData } from '@edit/document/sashBars/PartStickFanData';
import { StickFanUtil } from '@edit/document/sashBars/StickFanUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { BarCutUtil } from './BarCutUtil';
import type { StickFanLapSplitData } from './StickFanLapSplitData';
import type { StickFanSideData } from './StickFanSideData';

const { SECTION_BATTEN, SECTION_FAN, SECTION_FAN_ACCESS, SECTION_STICK_FAN } = PartCode;
const { SECTION_STICK_FAN_ACCESS, SECTION_STICK_FAN_BATTEN } = PartCode;
/** What lies on the pieces of an edge, see `EdgeData.splitType`. */
const MAIN_BARS = 1;
const ACCESSORIES = 2;

type Ends = readonly StickFanLapSplitData[];

/** Makes the bars of a mullion inside a sash and joins them to those around it, which it cuts. */
export class StickFanBuildUtil extends NoInstance {
  /** Finds what lies at an end of the mullion. @param area that it divides */
  static findEnd(
    area: AreaStickFanData,
    center: VertexData,
    lap: 'A' | 'B',
    { interrupt }: SchemeStickFanData,
  ): StickFanLapSplitData {
    const side = area.edges.find((edge) => EdgeUtil.containsVertex(edge, center)) ?? area.edges[0]!;
    const superEdge = StickFanUtil.retrieveMainEdge(side)!;
    const { fan } = area;
    const parts: readonly PartData[] = PartUtil.retrieveSapwoodParts(superEdge, fan!.track, SapwoodType.FRAME_FAN);
    const secMain = parts.filter((part) => isPart(part, SECTION_FAN, SECTION_STICK_FAN)).find((bar) => bar.fan === fan);
    return {
      lap,
      center,
      superEdge,
      secMain: secMain ?? null,
      secSuper: secMain ?? PartUtil.retrieveSectionMainByEdge(superEdge, fan!.track, { superParts: true }),
      secAccs: superEdge.parts
        .filter((part) =>
          isPart(part, SECTION_BATTEN, SECTION_FAN_ACCESS, SECTION_STICK_FAN_BATTEN, SECTION_STICK_FAN_ACCESS),
        )
        .filter((bar) => bar.fan === fan),
      splitMain: interrupt && isPart(secMain, SECTION_FAN),
    };
  }

  /** Enters the mullion in the plan, with its own bar on its line and an accessory of each kind on either side. */
  static create(scheme: SchemeStickFanData, fan: PartFanData, edge: EdgeData, ends: Ends): PartStickFanData {
    const template = scheme.part as TemplateStickFanData;
    const stick = asPart(PartUtil.createData(template, false), PartCode.STICK_FAN);
    stick.parent = fan;
    stick.edge = edge;
    const add = (source: TemplatePartData, on: EdgeData): PartPositionData => {
      const bar = asPart(PartUtil.createData(source), PartUtil.PLACED_BARS);
      return assign(bar, { parent: stick, colorHost: fan.frame, edge: on, track: fan.track });
    };
    const al: StickFanSideData = { edge: edge.edgeLeft!, secStiFanAccs: [] };
    const ar: StickFanSideData = { edge: edge.edgeRight!, secStiFanAccs: [] };
    let main: PartSectionData | null = null;
    for (const child of template.children)
      if (child.code === SECTION_STICK_FAN) main = add(child, edge);
      else for (const side of [al, ar]) side.secStiFanAccs.push(add(child, side.edge));
    PartUtil.createView(stick);
    PartUtil.registData(stick);

    const [ea, eb] = ends as [StickFanLapSplitData, StickFanLapSplitData];
    if (main?.lapA) main.lapA.part = ea.secSuper;
    if (main?.lapB) main.lapB.part = eb.secSuper;
    // The left side runs from the end of the mullion to its start.
    joinAccessories(al.secStiFanAccs, eb, ea);
    joinAccessories(ar.secStiFanAccs, ea, eb);
    if (main) {
      cutBars(ea, main, ar, al);
      cutBars(eb, main, al, ar);
    }
    return stick;
  }

  /** Lets the sides of mullions know a pane that lies along them. */
  static tellSides(whole: AreaStickFanData): void {
    const panes = whole.children ?? [];
    for (const { edgeLeft, edgeRight } of whole.splits)
      for (const side of [edgeLeft, edgeRight])
        if (side) side.area = panes.find(({ edges }) => edges.some(({ parent }) => parent === side)) ?? null;
  }
}

/** Accessories meet those of their own kind. @param start what lies where they start */
function joinAccessories(
  bars: readonly PartPositionData[],
  start: StickFanLapSplitData,
  end: StickFanLapSplitData,
): void {
  for (const { lapA, lapB, number } of bars) {
    join(lapA, start, number, 'lapB');
    join(lapB, end, number, 'lapA');
  }
}

/** @param opposite the other bar's end that is cut as this one has to be */
function join(
  lap: LapData | null,
  { secAccs, secSuper }: StickFanLapSplitData,
  number: string,
  opposite: 'lapA' | 'lapB',
) {
  const met = secAccs.find((bar) => bar.number === number) ?? secSuper;
  const theirs = met?.[opposite];
  const { template } = lap ?? {};
  if (!lap || !met) return;
  if (template && theirs) {
    const [type, line] = [LapUtil.resolveType(met, template, theirs), LapUtil.resolveLine(met, template, theirs)];
    lap.type = type;
    lap.line = line;
  }
  lap.part = met;
}

/**
 * Cuts what lies at an end of the mullion, and joins the pieces to it.
 * @param first the mullion's side towards the piece that ends there, by the direction of the cut edge
 */
function cutBars(
  end: StickFanLapSplitData,
  main: PartSectionData,
  first: StickFanSideData,
  second: StickFanSideData,
): void {
  const { center, lap, secAccs, secMain, splitMain } = end;
  const ownLap = lap === 'A' ? main.lapA : main.lapB;
  const meet = (at: LapData | null, { secStiFanAccs }: StickFanSideData, number: string): void => {
    if (!at) return;
    const alike = secStiFanAccs.find((bar) => bar.number === number);
    if (alike) at.part = alike;
    else assign(at, { part: main, type: ownLap?.type ?? at.type, line: ownLap?.line ?? at.line });
  };
  const accessories = BarCutUtil.cut(secAccs, center, ACCESSORIES);
  for (const { lapB, number } of accessories?.left.bars ?? []) meet(lapB, first, number);
  for (const { lapA, number } of accessories?.right.bars ?? []) meet(lapA, second, number);

  const bars = splitMain ? BarCutUtil.cut([secMain!], center, MAIN_BARS) : null;
  for (const at of [bars?.left.bars[0]?.lapB, bars?.right.bars[0]?.lapA]) {
    if (!at) continue;
    // The joints of a sash's corners would let both pieces run through the mullion.
    if (LapUtil.XQS_TYPES.has(at.type)) assign(at, { type: LapTypeStick.DIRECT_T, line: ownLap?.line ?? at.line });
    at.part = main;
  }
}
