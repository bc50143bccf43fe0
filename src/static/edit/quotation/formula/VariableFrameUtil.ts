/*
 * Works out the formula variables of a whole frame, from size, shape, prices and colours to
 * leaves, mullions, glass and casing. Many just read a value that the frame already holds, others
 * walk down from the frame through its leaves and sashes to the glasses, or through its mullions
 * to their bars. The helpers at the top do that walking and are shared, so a change in one of them
 * reaches several variables. Nothing is remembered between calls.
 */
import { AreaCode } from '@edit/codes/AreaCode';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isArc } from '@edit/document/graph/kinds';
import { FanUtil } from '@edit/document/leaves/FanUtil';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableLeafUtil } from './VariableLeafUtil';
import { VariableStickUtil } from './VariableStickUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { markUp, wrap } = VariableUtil;
const { SECTION_FRAME, SECTION_STICK } = PartCode;

const leafsOf = (frame: PartFrameData, type: string): PartLeafData[] =>
  childrenOf(frame, PartCode.LEAF).filter((leaf) => leaf.type === type);

/** In m². */
const areaOfLeafs = (frame: PartFrameData, type: string): number =>
  float(
    leafsOf(frame, type).reduce((sum, { area }) => sum + (area ? area.bounds.width * area.bounds.height : 0), 0) * 1e-6,
    4,
  );

/** The glasses of fixed lights and glazed sashes, sash by sash. */
const glassesOf = (frame: PartFrameData): PartGlassData[][] =>
  childrenOf(frame, PartCode.LEAF)
    .flatMap((leaf) => childrenOf(leaf, PartCode.FAN))
    .filter(({ type }) => type === FanType.GLASS || type === FanType.BRIGHT)
    .map((fan) => childrenOf(fan, PartCode.GLASS));

/** Id of a glass's first pane, or with -1 of its last. */
const paneOf = ({ layers }: PartGlassData, place: 0 | -1): string => layers?.at(place)?.profile?.id ?? '';

/** Whether the panes are all the same; those without a glass before the first that has one don't count. */
function alike(ids: readonly string[]): boolean {
  // Blanks before the first known id are skipped, later ones are compared: '', 'a', 'a' is alike,
  // but 'a', '', 'a' is not. An empty list, or one with blanks only, counts as alike.
  const first = ids.findIndex(Boolean);
  return first < 0 || ids.slice(first).every((id) => id === ids[first]);
}

/** The pane of the first glass with several panes, else of the first with one. */
function paneID(frame: PartFrameData, place: 0 | -1): string {
  // Glasses without an id at the wanted place are dropped first, which also guarantees that
  // `layers` exists below. If the first glass has the single pane 'a' and the second has 'b' and
  // 'c', place 0 gives 'b' and place -1 gives 'c'.
  const known = glassesOf(frame)
    .flat()
    .filter((glass) => paneOf(glass, place));
  const glass = known.find(({ layers }) => layers!.length > 1) ?? known[0];
  return glass ? paneOf(glass, place) : '';
}

/** Frame and mullion bars on the frame's lines. */
const barsOn = (frame: PartFrameData, counts: (edge: EdgeData) => boolean): number =>
  AreaUtil.retrieveTopEdgesInFrame(frame)
    .filter(counts)
    .map((edge) => PartUtil.retrieveSectionMainByEdge(edge)?.code)
    .filter((code) => code === SECTION_FRAME || code === SECTION_STICK).length;

/**
 * Variables of frames. Each operation is named like its variable; lengths in mm, areas in m². A missing colour has no
 * price and no type: formulas that ask for them fail.
 */
export class VariableFrameUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.FRAME]: 2,
    [PartCode.SECTION_FRAME]: 1,
    [PartCode.SECTION_FRAME_ACCESS]: 1,
  };

  /** Whether formulas about the part may ask for a frame's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    // A part accepted for a leaf or a mullion belongs to the frame as well, so their 1 or 2
    // becomes 1 here. Only parts that neither accepts are looked up in the table.
    return VariableLeafUtil.validate(part) || VariableStickUtil.validate(part)
      ? 1
      : VariableFrameUtil.VAILDATE_PARTS[part.code];
  }

  // --- size and shape ---

  static kwth(frame: PartFrameData): number {
    return float(frame.width, 2);
  }

  static khigh(frame: PartFrameData): number {
    return float(frame.height, 2);
  }

  static karea(frame: PartFrameData): number {
    // Width times height, whatever the frame's shape: 1500 by 2000 gives 3. An arched or slanted
    // frame is counted with its full rectangle.
    return float(frame.width * frame.height * 1e-6, 4);
  }

  static kxzarea(frame: PartFrameData): number {
    // Read from the frame as it stands, without rounding, while kzjarea has FrameUtil work its
    // value out on each call.
    return frame.accurateAcreage;
  }

  static kzjarea(frame: PartFrameData): number {
    return FrameUtil.calculageAcreage(frame);
  }

  static kths(frame: PartFrameData): number {
    return FrameUtil.frameWeight(frame);
  }

  static kwjhigh(frame: PartFrameData): number {
    return float(frame.metalOffsetSill, 2);
  }

  static kxz(frame: PartFrameData): number {
    return FrameUtil.getFrameShape(frame);
  }

  static fahigh(frame: PartFrameData): number {
    return frame.arcInfo ? frame.arcInfo.chordHeight : 0;
  }

  static falen(frame: PartFrameData): number {
    return frame.arcInfo ? frame.arcInfo.chordLength : 0;
  }

  /** Length of all bent bars. */
  static khc(frame: PartFrameData): number {
    const sticks = childrenOf(frame, PartCode.STICK).flatMap((stick) => childrenOf(stick, SECTION_STICK));
    // Frame bars and mullion bars are put together before the straight ones are dropped. The
    // filter is also what justifies `edge!` in the sum, which is given to 1 decimal instead of the
    // usual 2.
    const bent = [...childrenOf(frame, SECTION_FRAME), ...sticks].filter(({ edge }) => isArc(edge));
    return float(
      bent.reduce((sum, { edge }) => sum + edge!.length, 0),
      1,
    );
  }

  static karcn({ area }: PartFrameData): number {
    // Looks at the edges of the frame's own area only; bent mullions aren't counted.
    return area?.edges.filter(isArc).length ?? 0;
  }

  /** Bars that an arched elevation bends. */
  static xacnt(frame: PartFrameData): number {
    // Every line that isn't vertical counts, sloping ones included, if a frame or mullion bar lies
    // on it. For any other shape the answer is 0 without looking at the bars.
    return FrameUtil.getFrameShape(frame) === 3 ? barsOn(frame, ({ direction }) => direction !== 'vertical') : 0;
  }

  /** Bars that are bent in the plane of the frame. */
  static hacnt(frame: PartFrameData): number {
    return FrameUtil.getFrameShape(frame) === 1 ? barsOn(frame, isArc) : 0;
  }

  // --- prices and colours ---

  static kprc(frame: PartFrameData): number {
    return float(frame.price, 2);
  }

  static kaprc({ bom, colors }: PartFrameData): number {
    return markUp(bom, colors.a!);
  }

  static kbprc({ bom, colors }: PartFrameData): number {
    return markUp(bom, colors.b!);
  }

  static kzprc({ bom, colors }: PartFrameData): number {
    return markUp(bom, colors.z!);
  }

  static kadj({ colors }: PartFrameData): number {
    // The unit price of the colour alone; kaprc passes the colour through markUp together with the
    // bom.
    return float(colors.a!.univalent, 2);
  }

  static kbdj({ colors }: PartFrameData): number {
    return float(colors.b!.univalent, 2);
  }

  static kacid({ colors }: PartFrameData): string {
    // An id or label may be asked for without a colour: undefined then goes to wrap, where the
    // prices and types would throw.
    return wrap(colors.a?.id);
  }

  static kbcid({ colors }: PartFrameData): string {
    return wrap(colors.b?.id);
  }

  static kzcid({ colors }: PartFrameData): string {
    return wrap(colors.z?.id);
  }

  static kaclu({ colors }: PartFrameData): string {
    return wrap(colors.a?.label);
  }

  static kbclu({ colors }: PartFrameData): string {
    return wrap(colors.b?.label);
  }

  static katp({ colors }: PartFrameData): string {
    return wrap(colors.a!.colorType);
  }

  static kbtp({ colors }: PartFrameData): string {
    return wrap(colors.b!.colorType);
  }

  static kztp({ colors }: PartFrameData): string {
    return wrap(colors.z!.colorType);
  }

  static kisab({ multiColor, colors }: PartFrameData): boolean {
    // Compares the colour objects themselves and not their ids, so two separate objects count as
    // two colours even if their ids agree.
    return multiColor && colors.a !== colors.b;
  }

  // --- leaves and mullions ---

  static kgdarea(frame: PartFrameData): number {
    // Each leaf counts with the bounding rectangle of its area, and one without an area adds 0.
    // Two leaves of 1000 by 500 give 1,000,000 mm², so 1. The sum is converted and rounded once,
    // at the end.
    return areaOfLeafs(frame, LeafType.BRIGHT);
  }

  static khdarea(frame: PartFrameData): number {
    return areaOfLeafs(frame, LeafType.ACTIVE);
  }

  static kzcnt(frame: PartFrameData): number {
    // This and the next counts are kept on the frame and only read here, so they are as current as
    // the frame's own numbers.
    return frame.numLeafs;
  }

  static kgcnt(frame: PartFrameData): number {
    return frame.numLeafBrights;
  }

  static khcnt(frame: PartFrameData): number {
    return frame.numLeafActives;
  }

  static kbcnt(frame: PartFrameData): number {
    return frame.numFanGlasses;
  }

  static khbcnt(frame: PartFrameData): number {
    return frame.numFanActives;
  }

  static kscnt(frame: PartFrameData): number {
    return frame.numFanYarns;
  }

  static kfcnt(frame: PartFrameData): number {
    return frame.numFanGauzes;
  }

  static ktcnt(frame: PartFrameData): number {
    // Counts mullions, not their bars: one that consists of several bars still counts once,
    // whereas khc looks at each bar.
    return childrenOf(frame, PartCode.STICK).length;
  }

  static fgcnt({ area }: PartFrameData): number {
    // Three sub-areas give 3. An area without any counts as one undivided field through `|| 1`,
    // and only a frame without an area gives 0.
    return area ? (area.children ?? []).filter(({ code }) => code === AreaCode.SUB).length || 1 : 0;
  }

  static ygcnt(frame: PartFrameData): number {
    // Any shape other than a rectangle counts, be it slanted or arched. The next variable counts
    // only those with an arc.
    return leafsOf(frame, LeafType.BRIGHT).filter(({ area }) => area && !AreaUtil.isRectangle(area)).length;
  }

  static hgcnt(frame: PartFrameData): number {
    return leafsOf(frame, LeafType.BRIGHT).filter(({ area }) => area && AreaUtil.containsArcEdge(area)).length;
  }

  static kstp(frame: PartFrameData): string {
    // The order of the checks matters: without fixed lights the first text is returned, even if
    // nothing opens either. Two fixed lights and one opening leaf give '组合', two fixed lights
    // alone '全固定'.
    if (!frame.numLeafBrights) return wrap('全开启');
    return wrap(frame.numLeafActives ? '组合' : '全固定');
  }

  /** Catalog number of the first fixed light, from left to right. */
  static kgbh(frame: PartFrameData): string {
    // Fixed lights without children are passed over. Of the first one left only its first child is
    // looked at, and if that isn't a sash, the search doesn't go on to the next light.
    const fixed = PartUtil.retrieveLeafsInFrame(frame).filter(({ type }) => type === LeafType.BRIGHT);
    const first = fixed.find(({ children }) => children?.length)?.children?.[0];
    return wrap(isPart(first, PartCode.FAN) ? first.fanNumber : '');
  }

  /** Whether a mullion cuts the bar that it meets. */
  static kisdk(frame: PartFrameData): boolean {
    // One end of one bar is enough. Ends without a lap are ignored, and each lap type except
    // DIRECT_T counts.
    return childrenOf(frame, PartCode.STICK)
      .flatMap((stick) => childrenOf(stick, SECTION_STICK))
      .some(({ lapA, lapB }) => [lapA, lapB].some((lap) => lap && lap.type !== LapTypeStick.DIRECT_T));
  }

  // --- glass ---

  static kblarea(frame: PartFrameData): number {
    // Takes in fixed lights and glazed sashes alike, each glass by its layout size in mm².
    // Math.max keeps a negative sum from getting through, and a frame without glass gives 0.
    const glasses = glassesOf(frame).flat();
    return float(
      Math.max(
        0,
        glasses.reduce((sum, { layout }) => sum + layout.length * layout.height, 0),
      ) * 1e-6,
      4,
    );
  }

  /** Width of the first glazed sash that opens, from left to right. */
  static khbgwth(frame: PartFrameData): number {
    // A leaf that opens may also hold fixed sashes, so the opening mode is checked for each sash
    // as well. Without a match the width is 0.
    const fan = PartUtil.retrieveLeafsInFrame(frame)
      .filter(({ type }) => type === LeafType.ACTIVE)
      .flatMap((leaf) => PartUtil.retrieveFansByLeaf(leaf, 0, 0, FanType.GLASS))
      .find(({ openMode }) => openMode !== FanOpenMode.BRIGHT);
    return fan ? FanUtil.calculateFanWidth(fan) : 0;
  }

  /** Whether all glasses have the same pane towards the room; the next one asks for the other side. */
  static kmbyz(frame: PartFrameData): boolean {
    // Glasses without layers are left out, but a first pane without a known id still reaches alike
    // as a blank. A frame without glass counts as uniform.
    const glasses = glassesOf(frame).flat();
    return alike(glasses.filter(({ layers }) => layers?.length).map((glass) => paneOf(glass, 0)));
  }

  static kdbyz(frame: PartFrameData): boolean {
    const glasses = glassesOf(frame).flat();
    // Needs at least two panes, because the last pane of a single-pane glass is also its first and
    // belongs to the comparison in kmbyz.
    return alike(glasses.filter(({ layers }) => layers && layers.length > 1).map((glass) => paneOf(glass, -1)));
  }

  static kmbid(frame: PartFrameData): string {
    return wrap(paneID(frame, 0));
  }

  static kdbid(frame: PartFrameData): string {
    // Unlike kdbyz this doesn't leave out single panes: a frame that has no others gives the same
    // id here as in kmbid.
    return wrap(paneID(frame, -1));
  }

  // --- what it belongs to ---

  static kiszk(frame: PartFrameData): boolean {
    return frame.main;
  }

  static kfamc(frame: PartFrameData): string {
    return wrap(frame.scheme?.label);
  }

  static kfabh(frame: PartFrameData): string {
    return wrap(frame.scheme?.number);
  }

  static kfspp(frame: PartFrameData): string {
    return wrap(frame.brandAttached?.id);
  }

  static kxlid(frame: PartFrameData): string {
    return wrap(frame.bom?.id);
  }

  static kcpid(frame: PartFrameData): string {
    return wrap(frame.product?.id);
  }

  static procode(frame: PartFrameData): string {
    return wrap(frame.product?.number);
  }

  // --- casing ---

  static btyt({ bordure }: PartFrameData): number {
    // Without a casing the numbers in this section are all 0, so a formula can calculate with them
    // without checking first.
    return bordure?.useType ?? 0;
  }

  static btbs({ bordure }: PartFrameData): number {
    return bordure?.borderNum ?? 0;
  }

  static btwz({ bordure }: PartFrameData): string {
    // Uses `||` so that null, undefined and an empty position all reach wrap as the same text.
    return wrap(bordure?.wrappingPosition || '');
  }

  static kbsl({ bordure }: PartFrameData): number {
    return bordure?.gussetNum ?? 0;
  }

  static kbys({ bordure }: PartFrameData): number {
    return bordure?.gussetRemainder ?? 0;
  }
}
