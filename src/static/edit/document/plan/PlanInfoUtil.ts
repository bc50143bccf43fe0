/*
 * Builds one JSON summary of a plan, or of a single frame or corner post in it. A record is made
 * for each chosen frame first, and the counts, areas and merged lists are then worked out from
 * those records, while weights and prices come from the plan's budget. The records also travel in
 * the result, so their own lists are turned into text only after everything has been merged.
 */
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { CornerUtil } from '../corners/CornerUtil';
import type { PartCornerData } from '../corners/PartCornerData';
import type { PartFrameData } from '../frames/PartFrameData';
import { PartUtil } from '../parts/PartUtil';
import { FrameInfoUtil, type ListKey, type TotalKey } from './FrameInfoUtil';
import type { ProjectData } from './ProjectData';

type Host = PartFrameData | PartCornerData;

/** Sums over the frames' records. */
const COUNTS: readonly TotalKey[] = [
  ...(['numLeafActives', 'numLeafBrights', 'numLeafBrightsExcCel', 'numFanGauzes'] as const),
  ...(['numFanGlasses', 'numFanYarns'] as const),
];
/**
 * Kept apart from the counts because these sums go through MathUtil.float with 4 decimals.
 */
const ACREAGES: readonly TotalKey[] = ['acreageLeafActives', 'acreageLeafBrights'];

/** Totals of the cut list, and the keys that they have for one window of the order. */
const BUDGET = {
  sectionsHeavySum: 'sectionsHeavyOne',
  accessLensPriceSum: 'accessLensPriceOne',
  accessHisPriceSum: 'accessHisPriceOne',
  accessHisLengthSum: 'accessHisLengthOne',
  glassHeavySum: 'glassHeavyOne',
} as const;

/** What the frames' records list, each text once. */
const LISTS: readonly ListKey[] = [
  ...(['descsMetalBase', 'descsMetalReal', 'memosTechnics', 'labelsLeafActive', 'labelsGlassDefault'] as const),
  ...(['labelsFanGlass', 'labelsFanYarn', 'labelsTechnics', 'labelsGlassName', 'labelsMetalPack'] as const),
  ...(['labelsMetalTotal', 'labelsMetalAll', 'labelsMetalGlass', 'labelsMetalYarn', 'labelsMetalGauze'] as const),
  ...(['labelsMetalOffsetGround', 'labelsMetalColorAll', 'labelsMetalColorGlass', 'labelsMetalColorYarn'] as const),
  ...(['labelsMetalColorGauze', 'namesFanGlass', 'namesFanYarn'] as const),
];
/** The same as one text. */
const TEXTS: readonly ListKey[] = [
  ...(['memosGlass', 'labelsGlassTop', 'labelsGlassBottom', 'labelsGlassMiddle', 'descsGlassHole'] as const),
];
/** Lists that stand as texts in the frames' own records. */
const JOINED: readonly ListKey[] = ['descsGlassHole', 'labelsGlassDefault'];

/** Summarises plans for orders and quotations. */
export class PlanInfoUtil extends NoInstance {
  /** @param host describes this frame or corner post alone, with the posts that count to it */
  static summarise(plan: ProjectData, host: Host | null): JsonMap {
    const { ownModules } = plan;
    // A corner post as host matches no frame, so the sums below become 0 and the lists empty.
    const frames = plan.frames.filter((frame) => (host ? frame === host : ownModules.includes(frame)));
    // The sums and lists below read their keys from these records, so the call must fill every key
    // they name; a missing number would turn a total into NaN.
    const records = frames.map((frame) => {
      const record: JsonMap = {};
      FrameInfoUtil.exportInfo(frame, record);
      return record;
    });
    const sum = (key: TotalKey): number => records.reduce((total, record) => total + (record[key] as number), 0);
    // Keeps the order of first appearance: ['a', 'b'] and ['b', 'c'] give ['a', 'b', 'c']. The
    // values must still be arrays here, since a joined text would count as a single entry.
    const all = (key: ListKey): unknown[] => [...new Set(records.flatMap((record) => record[key] as unknown[]))];

    const info: JsonMap = { frames: records, corners: cornersOf(plan, host).map(recordOf), version: plan.version };
    info.variables = !host || host === plan.mainFrame ? variablesOf(plan) : {};
    info.numCorners = (info.corners as JsonMap[]).length;
    info.numFrames = records.length;
    for (const key of COUNTS) info[key] = sum(key);
    info.acreageFrames = MathUtil.float(
      plan.frames.reduce((total, frame) => total + frame.acreage, 0),
      4,
    );
    for (const key of ACREAGES) info[key] = MathUtil.float(sum(key), 4);

    // Without a budget, or with a value that is no number, the figure is 0. The budget is the
    // plan's, whichever host was given.
    const budget = (key: string): number => Number(plan.budget?.getProperty(key)) || 0;
    for (const total of Object.keys(BUDGET)) info[total] = MathUtil.float(budget(total), 2);
    // Needs the totals from the loop before. A count of 0 divides by 1; a total of 100.5 with a
    // count of 3 gives 33.5.
    for (const [total, one] of Object.entries(BUDGET))
      info[one] = MathUtil.float((info[total] as number) / Math.max(1, plan.count), 2);
    // Unlike glassHeavySum, this stays unrounded.
    info.glassWeightAcc = budget('glassHeavySum');
    info.sectionsWeight = info.sectionsHeavySum;
    info.sectionsWeightAcc = (plan.budget?.sectionsInView ?? []).reduce((total, { heavy }) => total + heavy, 0);
    info.heavyNoStripSum = MathUtil.float(budget('heavyNoStripSum'), 6);

    // A frame without a product yields an empty array, which flatMap drops, so no blank entry
    // appears.
    info.labelsProduct = [...new Set(frames.flatMap(({ product }) => product?.label ?? []))];
    info.labelsFrame = [...new Set(frames.map(({ label }) => label))];
    // Not reduced to distinct entries, as a Set would compare these objects by identity.
    info.infosMetalAll = records.flatMap((record) => record.infosMetalAll as JsonMap[]);
    for (const key of LISTS) info[key] = all(key);
    for (const key of TEXTS) info[key] = all(key).join();
    // Must stay last: it changes the very objects held in info.frames, and the merging above needs
    // their arrays.
    for (const record of records) for (const key of JOINED) record[key] = (record[key] as unknown[]).join();
    return info;
  }
}

function cornersOf(plan: ProjectData, host: Host | null): PartCornerData[] {
  const { hosts, corners } = plan;
  const attached = host?.code === PartCode.FRAME && DWConfig.instance.setting?.cornerWithFrame;
  // A plan without hosts lets every post through. Otherwise a post must be among the hosts, or
  // belong to the given frame while cornerWithFrame is set.
  return corners.filter((corner) => !hosts.length || hosts.includes(corner) || (attached && corner.belong === host));
}

function recordOf(corner: PartCornerData): JsonMap {
  const record: JsonMap = {};
  CornerUtil.exportInfo(corner, record);
  return record;
}

/** As formulas name them. */
function variablesOf(plan: ProjectData): JsonMap {
  const { mainFrame, sillHeight } = plan;
  const bordure = mainFrame?.bordure;
  // Only the two gusset values depend on this check; the border number and wrapping position are
  // taken from the main frame either way.
  const casing = PartUtil.inHost(mainFrame) ? bordure : null;
  return {
    btbs: bordure?.borderNum ?? 0,
    btwz: mainFrame ? `'${bordure?.wrappingPosition || ''}'` : '',
    cthigh: sillHeight,
    skbzqh: casing?.gussetOccupyTop ?? 0,
    xkbzqh: casing?.gussetOccupyBottom ?? 0,
  };
}
