import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { BomData } from '@edit/catalog/products/BomData';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { QuotationVariable, type VariableCategory } from '@edit/codes/QuotationVariable';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import type { FormulaResult } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { Memo } from '@edit/framework/records/Memo';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { FormulaEvalUtil, type FormulaFunction } from './FormulaEvalUtil';
import { FormulaTreeUtil, type Code, type FormulaTree, type Value } from './FormulaTreeUtil';

/** The part that a formula is about, and up to two that it is compared with. */
export type FormulaParts = PartData | null | readonly (PartData | null)[];

/** The values of one category: an operation for each variable, named like it, and the rule which parts may ask. */
export type VariableProvider = object & {
  /** 2 for a part that has the values itself, 1 for one that belongs to it. */
  validate?(part: PartData): 1 | 2 | undefined;
};

/** A formula ready to be computed. */
interface Reading extends FormulaTree {
  /** Places of the names, short ones first: so they are looked up, and the first that fails is reported. */
  readonly order: readonly number[];
  /** What the formula calls a variable in Chinese. */
  readonly labels: ReadonlyMap<string, string>;
  /** Words that only the order options of a host may know. */
  readonly unknown: readonly string[];
}

/** Says which name has no value, and why. */
class UnusableName extends Error {}

/** Formulas that are kept parsed; a catalog has some thousand. */
const MOST_READINGS = 10_000;
/** Formulas may ask for other formulas, but not in a circle. */
const DEEPEST = 32;

/** Messages for a variable that the formula's part doesn't have; the name of the variable follows. */
const REFUSALS: Readonly<Partial<Record<VariableCategory, string>>> = {
  corner: '只有转角料方案及其构件才能使用转角料变量',
  frame: '只有框，总扇，转换框，单扇及其构件才能使用框变量',
  stick: '只有梃及其构件才能使用梃变量',
  transfer: '只有梃及其构件才能使用梃变量',
  leaf: '只有总扇，转换框，单扇方案及其构件才能使用总扇变量',
  fan: '只有单扇方案及其构件才能使用单扇变量',
  section: '只有构件才能使用变量',
};

const PART_LABELS: Readonly<Record<string, string>> = {
  [PartCode.CORNER]: '转角料',
  [PartCode.FRAME]: '框',
  [PartCode.STICK]: '梃',
  [PartCode.LEAF]: '总扇',
  [PartCode.FAN]: '单扇',
  [PartCode.TRANSFER]: '转换框',
  [PartCode.STICK_FAN]: '扇中梃',
  [PartCode.SECTION_FRAME]: '构件',
  [PartCode.SECTION_FRAME_ACCESS]: '构件',
  [PartCode.SECTION_STICK]: '构件',
  [PartCode.SECTION_STICK_ACCESS]: '构件',
  [PartCode.SECTION_CORNER]: '构件',
  [PartCode.SECTION_CORNER_ACCESS]: '构件',
  [PartCode.SECTION_FAN]: '构件',
  [PartCode.SECTION_FAN_ACCESS]: '构件',
  [PartCode.SECTION_BATTEN]: '构件',
  [PartCode.SECTION_STICK_FAN]: '构件',
  [PartCode.SECTION_STICK_FAN_ACCESS]: '构件',
  [PartCode.SECTION_STICK_FAN_BATTEN]: '构件',
};

const isBrightLeaf = (part: PartData): part is PartLeafData =>
  isPart(part, PartCode.LEAF) && part.type === LeafType.BRIGHT;

/**
 * Computes the formulas of the catalog. Each is read once into a tree with places for its variables; their values come
 * from the providers and from the order options, and stay values: no text of an option can become part of a formula.
 */
export class VariableUtil extends NoInstance {
  /** Start-up fills both tables. */
  static readonly PROVIDERS: Partial<Record<VariableCategory, VariableProvider>> = {};
  static readonly FUNCTIONS: Record<string, FormulaFunction> = {};

  /** The parts of the formula under evaluation, none at other times. */
  static curr1: PartData | null = null;
  static curr2: PartData | null = null;
  static curr3: PartData | null = null;

  private static readonly readings = new Map<string, Reading>();
  private static readonly optionNames = new WeakMap<readonly OrderOptionData[], ReadonlyMap<string, string>>();
  private static readonly known = new Memo<object, Map<string, Value | Code>>();
  private static depth = 0;
  /** Set when formulas nest too deeply: all that led there fail, or two calls a level would go on for ever. */
  private static tooDeep = false;

  static get config(): DWConfig {
    return DWConfig.instance;
  }

  /**
   * Computes a formula; it never throws. A formula that begins with "/" or "*" is switched off and has no result at all.
   * @param precision has no effect
   * @param keepEmpty whether an empty result stays empty, instead of being the formula itself
   * @param given values for names of the caller's own
   */
  static value(
    formula: string | null | undefined,
    part: FormulaParts,
    project: ProjectData | null,
    precision = 0,
    keepEmpty = false,
    given: Readonly<Record<string, Value | Code>> = {},
  ): FormulaResult {
    const text = (formula ?? '').replaceAll('"', "'");
    const subject = VariableUtil.applyCurrent(part);
    VariableUtil.depth++;
    try {
      if (/^[/*]/.test(text)) return {};
      if (VariableUtil.depth > DEEPEST) VariableUtil.tooDeep = true;
      const reading = VariableUtil.read(text, subject);
      const values: (Value | Code)[] = [];
      for (const place of reading.order) {
        const name = reading.names[place]!;
        values[place] = Object.hasOwn(given, name)
          ? given[name]!
          : VariableUtil.lookUp(name, subject, project, text, reading);
      }
      const { curr1, curr2, curr3 } = VariableUtil;
      const call = (name: string, args: readonly Value[]): Value => {
        const run = FormulaEvalUtil.FUNCTIONS[name] ?? VariableUtil.FUNCTIONS[name];
        assign(VariableUtil, { curr1, curr2, curr3 });
        const result = run!(...args) ?? null;
        assign(VariableUtil, { curr1, curr2, curr3 });
        if (VariableUtil.tooDeep) throw new RangeError('Formulas lead to each other');
        return result;
      };
      const data = VariableUtil.tooDeep ? call('', []) : reading.run({ values, call });
      return { code: 200, data: (data === null || data === '') && !keepEmpty ? text : data };
    } catch (error) {
      const message = error instanceof UnusableName ? error.message : `表达式：${text} 语法错误！`;
      return { code: 400, data: 0, error: message };
    } finally {
      if (!--VariableUtil.depth) VariableUtil.tooDeep = false;
      VariableUtil.curr1 = VariableUtil.curr2 = VariableUtil.curr3 = null;
    }
  }

  /** As `value`, from within another evaluation, whose parts are restored afterwards. */
  static debug(...args: Parameters<typeof VariableUtil.value>): FormulaResult {
    const current = VariableUtil.valueCurrent();
    const result = VariableUtil.value(...args);
    VariableUtil.applyCurrent(current);
    return result;
  }

  /** Names of the variables in a formula, short ones first. */
  static list(formula: string): string[] {
    const words = formula.match(QuotationVariable.VARIABLE_REG) ?? [];
    const names = words.filter((word) => !word.startsWith("'") && !QuotationVariable.METHODS.has(word));
    return [...new Set(names)].sort((a, b) => a.length - b.length);
  }

  // --- reading ---

  private static read(text: string, part: PartData | null): Reading {
    const reading = VariableUtil.keep(text, text, new Map());
    if (!reading.unknown.length) return reading;
    const options = VariableUtil.getOOVariable(part);
    const names = reading.unknown.filter((word) => options.has(word));
    if (!names.length) return reading;
    return VariableUtil.keep(`${text}\n${names.map((name) => options.get(name)).join()}`, text, options);
  }

  private static keep(key: string, text: string, options: ReadonlyMap<string, string>): Reading {
    const { readings } = VariableUtil;
    let reading = readings.get(key);
    if (reading) return reading;
    if (readings.size >= MOST_READINGS) readings.clear();
    readings.set(key, (reading = VariableUtil.resolveCN(text, options)));
    return reading;
  }

  /** Reads a formula, its Chinese names taken for the variables that they stand for. */
  private static resolveCN(text: string, options: ReadonlyMap<string, string>): Reading {
    const labels = new Map<string, string>();
    const unknown = new Set<string>();
    const rewritten = text.replace(/'[^']*'|[\u4e00-\u9fa5A-Z]+/g, (word) => {
      if (word.startsWith("'")) return word;
      const name = QuotationVariable.ZHCN.get(word) ?? options.get(word);
      if (name) labels.set(name, word);
      else unknown.add(word);
      return name ?? word;
    });
    const tree = VariableUtil.parse(rewritten);
    const { names } = tree;
    const order = names.map((_, place) => place).sort((a, b) => names[a]!.length - names[b]!.length);
    return { ...tree, order, labels, unknown: [...unknown] };
  }

  /** Reads a formula. A broken one keeps its names, since an unknown name makes the better message. */
  private static parse(text: string): FormulaTree {
    try {
      return FormulaTreeUtil.parse(text);
    } catch (error) {
      const fail = (): never => {
        throw error;
      };
      return { names: VariableUtil.list(text).filter((name) => /^[a-z_]/.test(name) && !isWord(name)), run: fail };
    }
  }

  /** Variables of the order options of a part's frame or corner post, by their labels: only those that are one word. */
  static getOOVariable(part: PartData | null): ReadonlyMap<string, string> {
    const options = part?.host?.orderOptions;
    if (!options) return new Map();
    let names = VariableUtil.optionNames.get(options);
    if (!names) {
      const words = options.filter(({ label }) => /^[\u4e00-\u9fa5A-Z]+$/.test(label));
      names = new Map(words.map(({ label, variable }) => [label, variable]));
      VariableUtil.optionNames.set(options, names);
    }
    return names;
  }

  static checkCN(name: string, { labels }: Pick<Reading, 'labels'>): string {
    return labels.get(name) ?? name;
  }

  // --- values ---

  private static lookUp(
    name: string,
    part: PartData | null,
    project: ProjectData | null,
    formula: string,
    reading: Reading,
  ): Value | Code {
    const { base, index } = VariableUtil.split(name);
    const variable = QuotationVariable.VARIABLES.get(base);
    const label = VariableUtil.checkCN(base, reading);
    let value: unknown;
    if (variable) {
      const { category } = variable;
      const host = VariableUtil.hostOf(category, part, project);
      if (host === undefined) throw new UnusableName(`${REFUSALS[category]} ${label} ！`);
      value = host && VariableUtil.provide(category, host, base, index);
    } else {
      value = part?.host?.orderOptionMap.get(base)?.value;
    }
    if (value != null) return value as Value | Code;
    throw new UnusableName(`表达式${formula}中变量“${label}”不可在${VariableUtil.getPartLabel(part)}使用！`);
  }

  /** Variables of the part itself may carry a number: which fill, layer or edge. */
  private static split(name: string): { base: string; index: number } {
    const [base] = /^[a-z]+/.exec(name) ?? [name];
    const index = Number(name.slice(base.length));
    const isIndexed = QuotationVariable.VARIABLES.get(base)?.category === 'current' && base !== 'xlzk';
    return isIndexed && !Number.isNaN(index) ? { base, index } : { base: name, index: 0 };
  }

  /** What the provider of a category is asked about: undefined when the part may not ask, null when it has none. */
  private static hostOf(
    category: VariableCategory,
    part: PartData | null,
    project: ProjectData | null,
  ): object | null | undefined {
    if (category === 'project') return project;
    if (category === 'current') return part;
    if (!part) return undefined;
    if (category === 'section') return PartUtil.SECTIONS.has(part.code) ? part : undefined;
    if (category === 'fan') return VariableUtil.getFan(part) ?? undefined;
    const level = VariableUtil.PROVIDERS[category]?.validate?.(part);
    if (!level) return undefined;
    return level === 2 ? part : (part as unknown as Record<string, PartData | null>)[category];
  }

  private static provide(category: VariableCategory, host: object, name: string, index: number): unknown {
    // Those of a bar may depend on what it is compared with.
    const known = category === 'section' ? null : VariableUtil.known.get(host, () => new Map());
    const key = index ? `${name}${index}` : name;
    if (known?.has(key)) return known.get(key);
    const provider = VariableUtil.PROVIDERS[category] as Partial<
      Record<string, (host: object, index?: number) => unknown>
    >;
    let value: unknown;
    try {
      value = category === 'current' ? provider[name]?.(host, index) : provider[name]?.(host);
    } catch {
      return null; // something that the value needs is missing: the name can't be used here
    }
    if (typeof value === 'string') value = /^'[^]*'$/.test(value) ? value.slice(1, -1) : { code: value };
    if (value != null) known?.set(key, value as Value | Code);
    return value;
  }

  /** Puts a text in quotes: without them it would be read as part of the formula. */
  static wrap(text: unknown): string {
    return `'${text ?? ''}'`;
  }

  /** What a colour adds to a price in the part's series. */
  static markUp(series: BomData | null, colour: MaterialData): number {
    return MathUtil.float(series?.markUpOf(colour) ?? colour.price, 2);
  }

  // --- parts ---

  static getPartLabel(part: PartData | null): string {
    if (part && isBrightLeaf(part)) return '固定亮';
    return (part && PART_LABELS[part.code]) ?? '此';
  }

  /** The sash that a part's formulas may ask about; fixed lights have a single one. */
  static getFan(part: PartData): PartFanData | null {
    const level = VariableUtil.PROVIDERS.fan?.validate?.(part);
    if (level)
      return level === 2 ? asPart(part, PartCode.FAN) : (part as PartFanData & { fan: PartFanData | null }).fan;
    return isBrightLeaf(part) ? VariableUtil.getBright(part) : null;
  }

  static getBright(leaf: PartLeafData): PartFanData | null {
    return childrenOf(leaf, PartCode.FAN)[0] ?? null;
  }

  static valueCurrent(): FormulaParts {
    const { curr1, curr2, curr3 } = VariableUtil;
    if (!curr1 || !curr2) return curr1;
    return curr3 ? [curr1, curr2, curr3] : [curr1, curr2];
  }

  /** A single part leaves those that it is compared with as they are. */
  static applyCurrent(parts: FormulaParts): PartData | null {
    if (isList(parts)) [VariableUtil.curr1 = null, VariableUtil.curr2 = null, VariableUtil.curr3 = null] = parts;
    else VariableUtil.curr1 = parts;
    return VariableUtil.curr1;
  }

  // --- texts and numbers ---

  /** @param digits -1 for the number as it is */
  static modnum(x: unknown, digits = -1, fallback = 0): number {
    const value = Number(x ?? NaN);
    return Number.isNaN(value) ? fallback : MathUtil.float(value, digits);
  }

  /** Replaces a text wherever it stands outside quotes. */
  static replace(formula: string, old: string, by: string): string {
    return formula.replace(/'[^']*'|[^']+/g, (piece) => (piece.startsWith("'") ? piece : piece.replaceAll(old, by)));
  }
}

const isList = (parts: FormulaParts): parts is readonly (PartData | null)[] => Array.isArray(parts);
const isWord = (name: string): boolean => name === 'true' || name === 'false';
