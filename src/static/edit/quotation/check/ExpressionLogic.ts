import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { ExpressionData } from '@edit/catalog/quotation/ExpressionData';
import type { ConditionData } from '@edit/catalog/templates/ConditionData';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { sideOf } from '@edit/document/profiles/sideOf';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { FormulaTreeUtil } from '@edit/quotation/formula/FormulaTreeUtil';

type Answer = number | string | readonly string[] | null;
type Kind = 'text' | 'number' | 'list';
type Getter = (bar: PartSectionData) => Answer;

const { SECTION_FRAME, SECTION_FRAME_ACCESS, SECTION_STICK, SECTION_STICK_ACCESS, LEAF, GLASS } = PartCode;
const { CODE_SECTION_FAN } = PartUtil;
const FRAME_BARS: readonly string[] = [SECTION_FRAME, SECTION_FRAME_ACCESS];
const STICK_BARS: readonly string[] = [SECTION_STICK, SECTION_STICK_ACCESS];

/** Variables whose condition holds when its text contains their value, whatever the operator. */
const NAMED: readonly string[] = ['ZH_ZSCODE', 'S_ZSCODE', 'YFFA'];

/**
 * Chooses profiles by conditions such as (K_WAI=有)?101:DEF. Their variables tell what surrounds a bar; they are a small
 * language of their own. Sides count from the left, clockwise; lengths in mm.
 */
export class ExpressionLogic extends DWLogic {
  /** Variables that are compared as numbers; all others are texts. */
  static readonly TYPES: Readonly<Record<string, Kind>> = Object.fromEntries([
    ...'K_WAI K_NEI K_JXLX K_ZSCODE K_WCCL T_SX TDK S_KZSCODE S_WCCL ZH_ZSCODE S_ZSCODE YFJC YFCL FABH LDDJ'
      .split(' ')
      .map((name) => [name, 'text']),
    ...'K_MJ K_GAO K_KUAN K_HGAO S_GAO S_KUAN S_MJ S_BLHD ZH_SBLHD CLCD WCCL HOLE_THICKNESS'
      .split(' ')
      .map((name) => [name, 'number']),
  ]) as Record<string, Kind>;

  // --- choosing ---

  /**
   * The first expression whose condition holds decides, else the last one's other profile.
   * @returns the id of the profile, also when the catalog has none of that id
   */
  judgeSection(bar: PartSectionData): string {
    let id = bar.profileID;
    for (const expression of bar.expressions ?? []) {
      const holds = this.judgeExpression(bar, expression);
      id = idOf(bar, expression, holds);
      if (holds) break;
    }
    return id;
  }

  judgeExpression(bar: PartSectionData, expression: ExpressionData): boolean {
    const holds = this.judgeCondition(bar, expression.condition);
    bar.profile = ProfileUtil.retrieveSection(idOf(bar, expression, holds));
    return holds;
  }

  judgeCondition(bar: PartSectionData, condition: ConditionData | null): boolean {
    if (!condition) return false;
    const { operator, variable, value: text } = condition;
    const type = ExpressionLogic.TYPES[variable] ?? 'text';
    const wanted = type === 'number' ? Number(text || NaN) : text;
    const asksList = operator === '包含' || operator === '不包含';
    let value: Answer;
    try {
      value = this.value(bar, variable, asksList && !NAMED.includes(variable) ? 'list' : type);
    } catch {
      return false; // what the variable asks about isn't there
    }
    if (NAMED.includes(variable)) return value !== null && (text ?? '').includes(String(value));
    if (asksList) return Array.isArray(value) && value.includes(wanted) === (operator === '包含');
    return compare(value as number | string | null, operator, wanted);
  }

  /** The value of a variable for a bar; for a name that is no variable, the answer to the order option of that name. */
  value(bar: PartSectionData, variable: string, type?: Kind, fallback: Answer = null): Answer {
    const getter = (this as unknown as Partial<Record<string, Getter>>)[`value_${variable}`];
    if (getter) return convert(getter.call(this, bar), type ?? ExpressionLogic.TYPES[variable] ?? 'text') ?? fallback;
    return bar.frame!.orderOptionMap.get(variable)?.value ?? fallback;
  }

  /** "活动" opening, "固定" fixed leaves, or both. */
  static getLeafTypes(areas: readonly AreaData[]): string {
    const leaves = areas.flatMap((area) => (area.parts?.toArray() ?? []).filter((part) => isPart(part, LEAF)));
    const types = leaves.map(({ type }) => type);
    if (!types.includes(LeafType.ACTIVE)) return '固定';
    return types.includes(LeafType.BRIGHT) ? '固定+活动' : '活动';
  }

  getLeafInArea(area: AreaData): PartLeafData | null {
    return PartUtil.retrieveLeafByArea(area);
  }

  // --- the frame and what is next to it ---

  value_K_WAI(bar: PartSectionData): string {
    return outsideOf(bar.frame, indexOf(bar)) ? '有' : '无';
  }

  value_K_NEI({ edge }: PartSectionData): string {
    return ExpressionLogic.getLeafTypes(areasBeside(edge!, 1));
  }

  value_K_MJ({ frame }: PartSectionData): number {
    return frame!.acreage;
  }

  value_K_GAO({ frame }: PartSectionData): number {
    return frame!.height;
  }

  value_K_KUAN({ frame }: PartSectionData): number {
    return frame!.width;
  }

  value_K_JXLX({ edge }: PartSectionData): string {
    return isArc(edge) ? '弧线' : '直线';
  }

  value_K_HGAO({ edge }: PartSectionData): number {
    return isArc(edge) ? edge.arcHeight : 0;
  }

  value_K_ZSCODE({ edge }: PartSectionData): string[] {
    return this.leafNumbers(edge!);
  }

  private leafNumbers(edge: EdgeData): string[] {
    return areasBeside(edge, 1).flatMap((area) => this.getLeafInArea(area)?.scheme?.number ?? []);
  }

  /** Profile of what is joined to the frame beside a frame bar. */
  value_K_WCCL(bar: PartSectionData): string | null {
    return FRAME_BARS.includes(bar.code) ? profileFacing(bar.frame, indexOf(bar)) : null;
  }

  // --- mullions ---

  value_T_SX({ edge }: PartSectionData): string {
    return [-1, 1].map((side) => ExpressionLogic.getLeafTypes(areasBeside(edge!, side))).join('/');
  }

  /** Which ends cut the bars that they meet. */
  value_TDK({ code, lapA, lapB }: PartSectionData): string {
    const cuts = (lap: LapData | null): boolean => STICK_BARS.includes(code) && lap?.type !== LapTypeStick.DIRECT_T;
    if (cuts(lapA)) return cuts(lapB) ? '两端都打断' : 'A端打断';
    return cuts(lapB) ? 'B端打断' : '不打断';
  }

  /** What the ends meet. */
  value_LDDJ({ code, lapA, lapB }: PartSectionData): string | null {
    if (code !== SECTION_STICK) return null;
    const kinds = [lapA, lapB].map((lap) => {
      const met = lap?.part?.code;
      if (!met || FRAME_BARS.includes(met)) return '框';
      return STICK_BARS.includes(met) ? '梃' : null;
    });
    return kinds.includes(null) ? null : kinds.join('-');
  }

  // --- sashes and leaves ---

  value_S_GAO({ fan }: PartSectionData): number {
    return fan?.height ?? 0;
  }

  value_S_KUAN({ fan }: PartSectionData): number {
    return fan?.width ?? 0;
  }

  value_S_MJ({ fan }: PartSectionData): number {
    return fan?.acreage ?? 0;
  }

  /** Thickness of the fill. */
  value_S_BLHD({ fan }: PartSectionData): number {
    if (!fan?.rail) return PartUtil.retrieveFillInFan(fan)?.thickness ?? 0;
    const { fillRails, type } = fan;
    if (type === FanType.GLASS) return Math.max(0, ...(fillRails ?? []).map(({ glass }) => glass?.thickness ?? 0));
    if (type !== FanType.YARN) return 0;
    return Math.max(0, ...(fillRails ?? []).map(({ profile }) => profile?.thickness ?? 0));
  }

  /** Thickness of the thickest glass in the leaf. */
  value_ZH_SBLHD({ leaf }: PartSectionData): number {
    const thickness = (fan: PartFanData): number[] =>
      fan.rail
        ? (fan.fillRails ?? []).map(({ glass }) => glass?.thickness ?? 0)
        : childrenOf(fan, GLASS).map((glass) => glass.thickness);
    return Math.max(0, ...childrenOf(leaf, PartCode.FAN).flatMap(thickness));
  }

  /** Designs of the leaves along the frame side that a sash bar lies on. */
  value_S_KZSCODE({ edge, frame }: PartSectionData): string[] {
    const side = edge!.superEdge;
    return frame!.area!.edges.includes(side) ? this.leafNumbers(side) : [];
  }

  value_ZH_ZSCODE({ leaf }: PartSectionData): string {
    return leaf?.scheme?.number ?? '';
  }

  value_S_ZSCODE(bar: PartSectionData): string {
    return this.value_ZH_ZSCODE(bar);
  }

  /** Catalog number of what fills the sash. */
  value_FABH({ fan }: PartSectionData): string {
    const { type } = fan!;
    const fill = PartUtil.retrieveFillInFan(fan);
    if (type === FanType.YARN) return fill?.profile?.number ?? '';
    const isGlass = type === FanType.GLASS || type === FanType.BRIGHT;
    return (isGlass && isPart(fill, GLASS) && fill.glass?.number) || '';
  }

  /** Profile of what is joined to the frame beside a sash bar that lies on the frame's outline. */
  value_S_WCCL(bar: PartSectionData): string | null {
    const side = indexOf(bar);
    return CODE_SECTION_FAN.has(bar.code) && liesOnSide(bar, side) ? profileFacing(bar.frame, side) : null;
  }

  /** Leaves along the whole line that a sash bar lies on: on its own side and on the other. */
  value_S_WCLX({ edge }: PartSectionData): string {
    const line = edge!.superEdge;
    const own = EdgeUtil.samedir(edge!, line);
    const pieces = line.children?.toArray() ?? [];
    const kindOf = (same: boolean): string => {
      const leafs = pieces
        .filter((piece) => EdgeUtil.samedir(piece, line) === same)
        .map(({ area }) => area && this.getLeafInArea(area));
      if (leafs.some((leaf) => leaf?.type === LeafType.ACTIVE)) return '活动';
      return leafs.some(Boolean) ? '固定' : '无';
    };
    return `${kindOf(own)}/${kindOf(!own)}`;
  }

  // --- what a bar stands on ---

  value_YFJC({ edge }: PartSectionData): string {
    const code = baseOf(edge)?.code;
    if (code === SECTION_FRAME) return '框';
    return code === SECTION_STICK || code === PartCode.STICK ? '梃' : '无';
  }

  value_YFCL({ edge }: PartSectionData): string {
    const base = baseOf(edge);
    return (isPart(base, PartUtil.SECTIONS, PartUtil.FILLS) && base.profile?.id) || '';
  }

  value_YFFA({ edge }: PartSectionData): string {
    const main = PartUtil.retrieveSectionMainByEdge(edge, 0, { superParts: true });
    return main && [SECTION_FRAME, SECTION_STICK].includes(main.code as never) ? (main.scheme?.number ?? '') : '';
  }

  value_CLCD({ edge }: PartSectionData): number {
    return edge!.distance;
  }

  value_WCCL(bar: PartSectionData): string | null {
    return CODE_SECTION_FAN.has(bar.code) ? this.value_S_WCCL(bar) : this.value_K_WCCL(bar);
  }

  value_HOLE_THICKNESS(_bar: PartSectionData): number {
    return this.plan!.holeThickness;
  }
}

function idOf(bar: PartSectionData, { truth, falsity }: ExpressionData, holds: boolean): string {
  if (holds) return truth;
  return falsity === 'DEF' ? (bar.temSection?.defaultID ?? '') : falsity;
}

function compare(value: number | string | null, operator: string, wanted: number | string | null): boolean {
  switch (operator) {
    case '>=':
      return value! >= wanted!;
    case '<=':
      return value! <= wanted!;
    case '>':
      return value! > wanted!;
    case '<':
      return value! < wanted!;
    case '=':
      return FormulaTreeUtil.equal(value, wanted);
    default:
      return false;
  }
}

function convert(value: Answer, kind: Kind): Answer {
  if (kind === 'list') return Array.isArray(value) ? value : null;
  if (kind === 'text') return value === null ? null : String(value) || null; // joins a list by commas
  const number = value === '' ? NaN : Number(value);
  return Number.isNaN(number) ? null : number;
}

const indexOf = (bar: PartSectionData): number => (isPart(bar, PartUtil.PLACED_BARS) ? bar.index : -1);

/** What is joined to the frame on a side. */
function outsideOf(frame: PartFrameData | null, side: number): Module | null {
  if (!frame) return null;
  const { rigupLeft, rigupTop, rigupRight, rigupBottom } = frame;
  return [rigupLeft, rigupTop, rigupRight, rigupBottom][side] ?? null;
}

/** Profile of the neighbour's bar that faces the frame. */
function profileFacing(frame: PartFrameData | null, side: number): string | null {
  const neighbour = outsideOf(frame, side);
  const bar = isPart(neighbour, PartCode.CORNER)
    ? neighbour.section
    : neighbour?.area?.edges[(side + 2) % 4]?.superPart;
  return isPart(bar, PartUtil.SECTIONS) ? (bar.profile?.id ?? null) : null;
}

/** Whether the bar lies on a side of its frame's box. */
function liesOnSide({ edge, frame }: PartSectionData, side: number): boolean {
  const { left, right, top, bottom } = frame!.bounds!;
  const isUpright = side % 2 === 0;
  const isMirrored = frame!.home?.plan.coords === 'a3d';
  const near = isUpright || !isMirrored ? side < 2 : side === 3; // left or low
  const place = isUpright ? (near ? left : right) : near ? top : bottom;
  return [edge!.p1!, edge!.p2!].every((end) => end[isUpright ? 'x' : 'y'] === place);
}

/** The areas of an edge and its pieces whose centres lie on one side of it: 1 for the inside of a frame's sides. */
function areasBeside(edge: EdgeData, side: number): AreaData[] {
  const along = (piece: EdgeData): AreaData[] => [
    ...(piece.area && sideOf(edge, piece.area.center) === side ? [piece.area] : []),
    ...(piece.children?.toArray() ?? []).flatMap(along),
  ];
  return along(edge);
}

/** The lowest part on the line of an edge. */
const baseOf = (edge: EdgeData | null): PartData | null =>
  PartUtil.retrieveEdgeSuperParts(edge).sort((a, b) => a.priority - b.priority)[0] ?? null;
