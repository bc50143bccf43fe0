import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { FormulaResult } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { VariableUtil } from '../formula/VariableUtil';
import { BudgetAccessLenData } from './BudgetAccessLenData';
import { BudgetAccessNumData } from './BudgetAccessNumData';
import type { BudgetData } from './BudgetData';
import { BudgetFillData } from './BudgetFillData';
import { BudgetSectionData } from './BudgetSectionData';
import type { FillProcessData } from './FillProcessData';

/** A place holder of the catalog for "no item". */
const NO_ITEM = '000';
/** More lines can only come from a mistaken formula. */
const MOST = 10_000;

/** In mm. */
export interface PaneSize {
  readonly width: number;
  readonly height: number;
}

/** Writes the lines of a cut list, and tells the shop which formulas have no result. */
export class BudgetWriter {
  /** Items that are counted: equal ones of several parts become one line. */
  private readonly counted: JsonMap[] = [];

  /** @param split gives each window of the plan lines of its own, in place of one line with a count */
  constructor(
    readonly plan: ProjectData,
    readonly budget: BudgetData,
    readonly split: boolean,
  ) {}

  /** How often a line stands for a part of the plan. */
  get count(): number {
    return this.split ? 1 : this.plan.count;
  }

  // --- lines ---

  createSection(raw: JsonMap): void {
    this.add(this.budget.sections, BudgetSectionData, raw);
  }

  createAccessLen(raw: JsonMap): void {
    this.add(this.budget.accessLens, BudgetAccessLenData, raw);
  }

  /** @param process drawing of the pane, which all its lines share */
  createFill(raw: JsonMap, process: FillProcessData | null = null): void {
    const { fills } = this.budget;
    const first = fills.length;
    this.add(fills, BudgetFillData, raw);
    if (process) for (const line of fills.slice(first)) line.process = process;
  }

  /**
   * Adds to a line of the same item, or begins one.
   * @param number for one window
   * @param everywhere an item of another host will do as well
   */
  addMetalItem(item: ProfileData, number: number, raw: JsonMap, everywhere = false): void {
    const total = number * this.plan.count;
    if (!Number.isFinite(total)) return;
    const known = this.counted.find(
      (line) => line.profileID === item.id && (everywhere || line.hostID === raw.hostID),
    ) as { originNum: number; finalNum: number } | undefined;
    if (known) {
      known.originNum += total;
      known.finalNum += total;
    } else if (item.number !== NO_ITEM) this.counted.push({ ...raw, originNum: total, finalNum: total });
  }

  /** To be called after all parts have added their lines. */
  finish(): void {
    for (const raw of this.counted.splice(0)) {
      const number = raw.finalNum as number;
      if (!this.split || !number) this.budget.accessNums.push(new BudgetAccessNumData(raw));
      else this.add(this.budget.accessNums, BudgetAccessNumData, { ...raw, originNum: 1, finalNum: 1 }, number);
    }
    this.budget.updateView();
  }

  private add<T>(lines: T[], Line: new (raw: JsonMap) => T, raw: JsonMap, copies = this.plan.count): void {
    if (!this.split) return void lines.push(new Line({ ...raw }));
    const id = UIDUtil.generate();
    for (let copy = 1; copy < copies + 1 && copy <= MOST; copy++) lines.push(new Line({ ...raw, id: `${id}-${copy}` }));
  }

  // --- formulas ---

  /** Sizes of the opening that the present line of the catalog reads, see `VariableProjectUtil.openingFor`. */
  opening: Readonly<Record<string, number>> = {};

  /**
   * @param origin stands in the notice, behind the number of the frame
   * @param keepEmpty whether an empty result stays empty
   */
  read(formula: string, part: PartData, origin: string, keepEmpty = false): FormulaResult {
    const result = VariableUtil.value(formula, part, this.plan, 2, keepEmpty, this.opening);
    if (result.code === 400) this.warn(part, result.error ?? '', origin);
    return result;
  }

  /** Text after "exp:" is a formula, any other stands for itself. */
  readText(text: string, part: PartData, origin: string): string {
    return text.startsWith('exp:') ? String(this.read(text.slice(4), part, origin).data ?? '') : text;
  }

  /** How many lines a formula asks for; none when it has no usable number. */
  readCount(formula: string, part: PartData, origin: string): number {
    const { code, data } = this.read(formula, part, origin);
    const count = Number(data);
    if (code === 400) return 0;
    if (count <= MOST) return Math.ceil(count);
    if (data !== undefined) this.warn(part, `表达式：${formula} 的结果不是有效数字！`, origin);
    return 0;
  }

  warn(part: PartData, message: string, origin: string): void {
    ReferLogics.instance.notice.tip(new NoticeData(part, message, 'warning', `${part.host?.bale ?? ''}${origin}`));
  }
}

// --- what all lines have ---

/** The frame or corner post that a part stands in, and the frame that it counts to. */
export const hostOf = (part: PartData): JsonMap => ({
  hostID: part.host?.id ?? '',
  hostBale: part.host?.bale ?? '',
  belongBale: StaticsUtil.retrieveBelongBale(part),
});

export const profileOf = ({ id, label, materialType, materialTypeName, type, typeName }: ProfileData): JsonMap => ({
  profileID: id,
  profileName: label,
  profileTypeID: type,
  profileTypeName: typeName,
  materialType,
  materialTypeName,
});

/** An item that is counted. */
export const metalOf = (item: ProfileMetalData): JsonMap => ({
  ...profileOf(item),
  materieltype: item.materialType,
  materieltypeName: item.materialTypeName,
  metalColor: item.metalColor,
  unit: item.unit,
  memo: '',
});

/** Of a pane; the shop may change the final size. */
export const measuresOf = ({ height, width }: PaneSize): JsonMap => ({
  originWidth: width,
  originHeight: height,
  finalWidth: width,
  finalHeight: height,
});

/** The leaf, and the sash when it opens. */
export function sashOf(part: PartData | null): JsonMap {
  const fan = isPart(part, PartCode.FAN) ? part : null;
  const leaf = isPart(part, PartCode.LEAF) ? part : fan?.leaf;
  if (!leaf) return {};
  const { type: leafType } = leaf;
  const leafTypeLabel = LeafType.LABELS[leafType] ?? '';
  if (!fan || leafType !== LeafType.ACTIVE) return { leafType, leafTypeLabel };
  const { bale: fanBale, openMode } = fan;
  return {
    leafType,
    leafTypeLabel,
    fanBale,
    fanOpenMode: openMode,
    fanOpenModeLabel: FanOpenMode.LABLES[openMode] ?? '',
  };
}
