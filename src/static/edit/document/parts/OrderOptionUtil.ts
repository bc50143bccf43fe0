import { OrderOptionValueUtil } from '@edit/catalog/templates/OrderOptionValueUtil';
import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import type { Module } from '@edit/codes/kinds';
import { PocketType } from '@edit/codes/PocketType';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { BordureData } from '../casing/BordureData';
import type { PartFrameData } from '../frames/PartFrameData';
import { OpenPlan } from '../plan/OpenPlan';
import type { ProjectData } from '../plan/ProjectData';
import { OrderOptionData } from './OrderOptionData';
import type { PartData } from './PartData';
import { PartUtil } from './PartUtil';

type Answer = number | string;

/** A series, or a corner post of one. */
interface Asking {
  readonly orderOptions: readonly TemplateOrderOptionData[] | null;
}

/** The language of the catalog's formulas, as far as order options need it. */
export interface FormulaLanguage {
  /** The part that the formula under evaluation is about. */
  readonly curr1: PartData | null;
  /** Names of the variables in a formula. */
  list(formula: string): readonly string[];
  value(formula: string, part: PartData | null, plan: ProjectData | null, accuracy: number): FormulaResult;
  /** The same in the middle of another evaluation. */
  debug(formula: string, part: PartData | null, plan: ProjectData | null, accuracy: number): FormulaResult;
}

/** Code 200 for success. */
export interface FormulaResult {
  code?: number;
  data?: unknown;
  /** What went wrong, for the author of the formula. */
  error?: string;
}

const { POCKET_DOUBLE_CENTER, POCKET_DOUBLE_INSIDE, POCKET_HALF_INSIDE } = PocketType;
const { POCKET_DOUBLE_OUTSIDE, POCKET_HALF_OUTSIDE, POCKET_NONE } = PocketType;

/** Casings with cover plates on the inner, on the outer face of the wall. */
const PLATES_TOP: readonly string[] = [POCKET_DOUBLE_CENTER, POCKET_DOUBLE_INSIDE, POCKET_HALF_INSIDE];
const PLATES_BOTTOM: readonly string[] = [POCKET_DOUBLE_OUTSIDE, POCKET_HALF_OUTSIDE];

/** The order options of frames and corner posts, and what follows from them for casing and hanging feet. */
export class OrderOptionUtil extends OrderOptionValueUtil {
  /** Start-up sets it. Without it, formulas yield what the catalog names for a formula that fails. */
  static formulas: FormulaLanguage | null = null;

  /** Asks a part anew all that its series or design wants to know. */
  static createOptions(source: Asking | null | undefined, part: Module): void {
    const templates = source?.orderOptions?.filter((template) => template.enabled) ?? [];
    part.orderOptions = templates.map((template) => {
      const option = new OrderOptionData(template.generateRaw());
      option.host = part;
      return option;
    });
    // In order: choices may depend on the answers before them.
    for (const option of part.orderOptions) if (option.value === '') option.value = option.options?.[0] ?? '';
  }

  static convertProvider<T>(list: T[] | null | undefined): T[] | null {
    return list ?? null;
  }

  /** The choices of an option; a formula may read the answers before it, and whatever the plan and its parts offer. */
  static retrieveOrderOptions(option: OrderOptionData): readonly Answer[] | null {
    const { template, host } = option;
    if (!template) return null;
    const { formula, valueOptions } = template;
    const language = OrderOptionUtil.formulas;
    if (!formula) return valueOptions;
    if (!host?.orderOptions?.length) return null;
    if (!language) return valueOptions;
    const names = language.list(formula);
    if (!names.length) return OrderOptionUtil.convertOptions(formula);
    const place = host.orderOptions.indexOf(option);
    for (const name of names) {
      const other = host.orderOptions.findIndex(({ variable }) => variable === name);
      if (other < 0 || other < place) continue;
      const message = `下单选项中引用了不支持的变量：${name}！`;
      ReferLogics.instance?.notice.tip(new NoticeData(host, message, 'warning', `${host.label}下单选项`));
      return null;
    }
    const { code, data } = language.value(formula, host, OpenPlan.data, DesignConsts.ACCURACY);
    return code === 200 ? OrderOptionUtil.convertOptions(String(data ?? '')) : valueOptions;
  }

  /** A property of an option; one that begins with "exp:" is computed. */
  static retrievePropertyValue(option: OrderOptionData, text: string): Answer {
    const language = OrderOptionUtil.formulas;
    if (!text.startsWith('exp:') || !language) return text;
    const part = language.curr1 ?? option.host;
    const { code, data } = language.debug(text.slice(4), part, OpenPlan.data, DesignConsts.ACCURACY);
    return code === 200 ? ((data ?? '') as Answer) : '';
  }

  static retrieveOption(id: string): OrderOptionData | null {
    return OpenPlan.data?.orderOptions.find((option) => option.id === id) ?? null;
  }

  /** What the current series asks under the variable. */
  static retrieveOptionByVariable(variable: string): TemplateOrderOptionData | null {
    if (!variable) return null;
    return DWConfig.instance.bom.data?.orderOptions?.find((template) => template.variable === variable) ?? null;
  }

  static retrieveOptionVariableData(
    variable: string,
    host: Module | null | undefined = OpenPlan.data?.mainFrame,
  ): OrderOptionData | null {
    return host?.orderOptions?.find((option) => option.variable === variable) ?? null;
  }

  // --- casing and hanging feet of the main frame ---

  /** Whether the frame may have a casing. */
  static retrieveBordure(frame: PartFrameData | null | undefined): boolean {
    const offers = (option: OrderOptionData): boolean => option.showPosition === '2' && hasChoices(option);
    return frame?.orderOptions?.some((option) => option.variable === 'btlx' && offers(option)) ?? false;
  }

  /** The frame's casing with its options; none when the frame can't have one. */
  static createBordure(frame: PartFrameData | null, existing: BordureData | null = null): BordureData | null {
    if (!frame || !OrderOptionUtil.hasBordure(frame)) return null;
    const bordure = existing ? existing.clone() : new BordureData();
    for (const option of frame.orderOptions ?? []) {
      if (option.variable === 'btcl') bordure.bordureProfileOption = option;
      if (option.variable === 'btkb') bordure.gussetProfileOption = option;
      if (option.variable === 'btlx') bordure.bordureTypeOption = option;
    }
    return bordure;
  }

  /** Whether the frame has a choice of casings, wherever that is asked. */
  static hasBordure(frame: PartFrameData | null): boolean {
    if (!frame || !PartUtil.inHost(frame)) return false;
    const type = frame.orderOptions?.findLast((option) => option.variable === 'btlx');
    return type ? hasChoices(type) : false;
  }

  static hasHangingFeet(frame: PartFrameData | null): boolean {
    return (frame?.main && frame.orderOptions?.some((option) => option.variable === 'djgd')) || false;
  }

  // --- cover plates: each overlaps the one before by the lap; lengths in mm ---

  /** Plates on a wall that they cover up to the width given as top and bottom. */
  static getGussetNum(type: string, height: number, top = 0, bottom = 0, lap = 0): number {
    if (height - lap <= 0 || height <= 0) return 0;
    let count = 0;
    if (PLATES_TOP.includes(type)) count += OrderOptionUtil.calcNum(top, height, lap);
    if (PLATES_BOTTOM.includes(type) || type === POCKET_DOUBLE_CENTER)
      count += OrderOptionUtil.calcNum(bottom, height, lap);
    return count;
  }

  /** Beyond a hundred plates the width is taken for a mistake, and one is counted. */
  static calcNum(occupied: number, height: number, lap: number): number {
    const advance = height - lap;
    for (let n = 0; n < 99; n++)
      if (height + advance * n < occupied && occupied <= height + advance * (n + 1)) return n + 2;
    return 1;
  }

  /** Width that the last plate is cut to, 0 when it stays whole; of a casing on both faces, that of the top one. */
  static getGussetRemainder(type: string, height: number, top = 0, bottom = 0, lap = 0): number {
    const advance = height - lap;
    const width = PLATES_TOP.includes(type) ? top : PLATES_BOTTOM.includes(type) ? bottom : null;
    if (advance <= 0 || width === null) return 0;
    const count = OrderOptionUtil.calcNum(width, height, lap);
    if (count === 1) return width % height;
    const excess = width - (height + advance * (count - 2));
    return excess % advance === 0 ? 0 : excess + lap;
  }

  // --- saving ---

  /** The options as a save sends them, with the casing's sides among them where the series counts those. */
  static exportRaws(plan: ProjectData, options: readonly OrderOptionData[]): JsonMap[] {
    const raws = options.map((option) => option.toJSONObject());
    const frame = plan.mainFrame;
    const bordure = frame?.bordure;
    const type = bordure?.bordureTypeOption;
    if (!frame?.bom?.coveringNum || !type || type.value === POCKET_NONE) return raws;
    return [
      ...raws,
      OrderOptionUtil.createRaw(frame, '包套边数', 'btbs', bordure.borderNum),
      OrderOptionUtil.createRaw(frame, '包边位置', 'btwz', bordure.wrappingPosition),
    ];
  }

  /** The stored form of an answer that follows from others. */
  static createRaw(frame: PartFrameData, label: string, variable: string, value: Answer): JsonMap {
    return {
      label,
      hostID: frame.id,
      hostBale: frame.bale,
      order: 0,
      value,
      originate: 1,
      editType: 3,
      variable,
      templateID: -1,
      showPosition: 0,
      propertyA: '',
      propertyB: '',
      propertyC: '',
      propertyD: '',
      propertyE: '',
      propertyF: '',
    };
  }
}

const hasChoices = (option: OrderOptionData): boolean => Boolean(option.options?.length);
