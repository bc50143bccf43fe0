import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { PocketType } from '@edit/codes/PocketType';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { BaseData } from '@edit/framework/records/BaseData';
import { Memo } from '@edit/framework/records/Memo';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { BudgetData } from '../budget/BudgetData';
import type { BudgetSectionData } from '../budget/BudgetSectionData';
import { ProjectExportBudgetCommand } from '../budget/ProjectExportBudgetCommand';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { wrap } = VariableUtil;

const sum = (plan: ProjectData, count: (frame: PartFrameData) => number): number =>
  plan.frames.reduce((total, frame) => total + count(frame), 0);
const OF_CASING = /\bbt(lx|cl|kb|bs)\b/;
const dealer = () => DWConfig.instance.dealer.data;

/** Variables of the whole plan. Each operation is named like its variable; lengths in mm, areas in m². */
export class VariableProjectUtil extends NoInstance {
  static cnt(plan: ProjectData): number {
    return plan.count;
  }

  static cntk(plan: ProjectData): number {
    return plan.frames.length;
  }

  static cntzjl(plan: ProjectData): number {
    return plan.corners.length;
  }

  static cntzg(plan: ProjectData): number {
    return sum(plan, (frame) => frame.numLeafBrights);
  }

  static cntzs(plan: ProjectData): number {
    return sum(plan, (frame) => frame.numFanYarns);
  }

  static cntzb(plan: ProjectData): number {
    return sum(plan, (frame) => frame.numLeafActives - frame.numFanYarns);
  }

  static bldscnt(plan: ProjectData): number {
    return plan
      .partsOf(PartCode.LEAF)
      .filter(({ type }) => type === LeafType.ACTIVE)
      .flatMap((leaf) => childrenOf(leaf, PartCode.FAN))
      .filter(({ type }) => type === FanType.GLASS).length;
  }

  // --- wall and opening ---

  static kth(plan: ProjectData): number {
    return float(plan.holeThickness, 2);
  }

  static dkwth(plan: ProjectData): number {
    return float(plan.holeWidth, 2);
  }

  static dkhigh(plan: ProjectData): number {
    return float(plan.holeHeight, 2);
  }

  static dkarea(plan: ProjectData): number {
    return float(plan.holeAcreage, 4);
  }

  /**
   * Sizes of the whole opening, for a line that reads them about a casing: that goes around all of it, also when its
   * frame is ordered by itself.
   * @param line of the catalog
   * @returns nothing for any other line
   */
  static openingFor(line: BaseData, plan: ProjectData): Readonly<Record<string, number>> {
    const casing = plan.hosts.length ? CasingUtil.retrieve(plan) : null;
    if (!casing || !OF_CASING.test(line.toJSON())) return {};
    const { holeHeight: dkhigh, holeWidth: dkwth } = casing;
    return { dkhigh, dkwth, dkarea: float((dkhigh * dkwth) / 1e6, 4) };
  }

  static cthigh(plan: ProjectData): number {
    return plan.sillHeight;
  }

  static skarea(plan: ProjectData): number {
    return float(
      sum(plan, (frame) => frame.acreage),
      4,
    );
  }

  static jqzarea(plan: ProjectData): number {
    return float(
      plan.modules.reduce((total, host) => total + host.accurateAcreage, 0),
      4,
    );
  }

  // --- casing of the main frame ---

  /** Depth that the cover plates take; of a casing on both faces, those of the upper one alone. */
  static kbzqh(plan: ProjectData): number {
    const casing = CasingUtil.retrieve(plan);
    if (!casing) return 0;
    const { gussetOccupyTop, gussetOccupyBottom, bordureTypeOption } = casing;
    const centred = bordureTypeOption?.value === PocketType.POCKET_DOUBLE_CENTER;
    return centred ? gussetOccupyTop : gussetOccupyTop + gussetOccupyBottom;
  }

  static skbzqh(plan: ProjectData): number {
    return CasingUtil.retrieve(plan)?.gussetOccupyTop ?? 0;
  }

  static xkbzqh(plan: ProjectData): number {
    return CasingUtil.retrieve(plan)?.gussetOccupyBottom ?? 0;
  }

  private static readonly bars = new Memo<ProjectData, readonly BudgetSectionData[]>();
  /** The cut list that is being made: its formulas read the weight of the bars that it already has. */
  private static drawn: BudgetData | null = null;

  /**
   * Weight of the bars of one window, in kg. Prices depend on it, so the bars are worked out when there is no current
   * cut list. Prices and pieces are multiplied by the number of windows later.
   */
  static xczlhz(plan: ProjectData, digits = 2): number {
    const listed = VariableProjectUtil.drawn ?? (plan.needBudget ? null : plan.budget);
    const bars = listed?.sectionsInView ?? VariableProjectUtil.bars.get(plan, () => VariableProjectUtil.findBars(plan));
    const weights = bars.map(({ count, finalSize, kgpm }) => float((kgpm * finalSize) / 1000, 2) * count);
    return float(weights.reduce((total, weight) => total + weight, 0) / Math.max(1, plan.count), digits);
  }

  /** The bars that the cut list would have. */
  private static findBars(plan: ProjectData): readonly BudgetSectionData[] {
    const current = VariableUtil.valueCurrent();
    try {
      return ProjectExportBudgetCommand.list(plan).sectionsInView;
    } finally {
      VariableUtil.applyCurrent(current);
    }
  }

  static whileListing(list: BudgetData, work: () => void): void {
    const { drawn } = VariableProjectUtil;
    VariableProjectUtil.drawn = list;
    try {
      work();
    } finally {
      VariableProjectUtil.drawn = drawn;
    }
  }

  // --- dealer ---

  static mdzk(): number {
    return Number(dealer()?.discount ?? 1);
  }

  static mdtp(): string {
    return wrap(dealer()?.storeTypeID);
  }

  static mdcode(): string {
    return wrap(dealer()?.storeNumber || '0');
  }
}
