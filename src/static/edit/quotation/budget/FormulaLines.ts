/*
 * Turns the formulas of a part's template into lines of the cut and material list. A formula
 * either names a fill word, and then sizes a pane that is already drawn, or names a catalog item,
 * whose type decides whether lengths, numbers or panes are written. Values are read through the
 * shared writer, whose opening is set before each formula is worked. A read that fails with code
 * 400 mostly ends in no line at all.
 */
import { MaterialUtil } from '@edit/catalog/materials/MaterialUtil';
import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { QuotationUtil } from '@edit/catalog/quotation/QuotationUtil';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableProjectUtil } from '../formula/VariableProjectUtil';
import { BudgetItemOriginate } from './BudgetItemOriginate';
import { type BudgetWriter, hostOf, measuresOf, metalOf, profileOf, sashOf } from './BudgetWriter';
import type { FillLines, FormulaSize } from './FillLines';

const { FORMULA: originate } = BudgetItemOriginate;
/** What notices name, behind the number of the frame. */
const ORIGIN = '算料';
/**
 * Notices about finding the item itself carry this name, those about its sizes, count and colour
 * the other one.
 */
const ITEM_ORIGIN = '公式算料';
/** The formula names the item by its number in the catalog. */
const BY_NUMBER = 2;
/**
 * The material id given to a bar when the catalog doesn't know the id that its formula yields.
 */
const BARE = 1;

/** Words that size the panes of a fill, in place of naming an item; a number behind them is that of a piece. */
const LEAF_FILLS = { zsblfanum: PartCode.GLASS, zsswnum: PartCode.YARN } as const;
/**
 * A sash is sized by its own words, so a leaf word on a sash is not found here and the formula is
 * taken as naming an item.
 */
const FAN_FILLS = { blfanum: PartCode.GLASS, swnum: PartCode.YARN } as const;
type FillWord = { readonly kind: string; readonly piece: number | null };

/**
 * Also false for text that is no number, as NaN compares false, and for the -1 that stands for a
 * failed read.
 */
const isOver = (value: unknown): boolean => Number(value) > 0;

/** The lines that the formulas of templates add: items that a design takes beside what is drawn. */
export class FormulaLines {
  /** Numbers the panes of one part. */
  private glassSingleCount = 1;

  constructor(
    private readonly writer: BudgetWriter,
    private readonly fills: FillLines,
  ) {}

  /** @param part a frame, mullion, transfer frame, corner post, leaf or sash */
  add(part: PartData): void {
    // Hidden parts, parts without a template and parts outside their host add nothing.
    if (!part.visible || !part.template || !PartUtil.inHost(part)) return;
    // Starts again for each part but runs on over its formulas, so two formulas of one leaf don't
    // give the same pane number.
    this.glassSingleCount = 1;
    for (const formula of part.template.quotationBudgets ?? []) {
      // Must come before anything of the formula is read or written, or the opening of the
      // previous formula would still stand in the writer.
      this.writer.opening = VariableProjectUtil.openingFor(formula, this.writer.plan);
      if (isPart(part, PartCode.LEAF)) this.processFormulaLeaf(formula, part);
      else if (isPart(part, PartCode.FAN)) this.processFormulaFan(formula, part);
      else this.addFormulaItem(formula, part, part.bale);
    }
  }

  private processFormulaLeaf(formula: QuotationBudgetData, leaf: PartLeafData): void {
    // Unlike the pane number of this class, this count starts again with each formula of a leaf.
    this.fills.glassModuleCount = 1;
    // Lowest track first, and on the same track the highest split first: track 0 split 2, track 0
    // split 1, then track 1. The first sash names the items, and the first of a fitting type gets
    // the fill.
    const fans = childrenOf(leaf, PartCode.FAN).sort((a, b) => a.track - b.track || b.split - a.split);
    const word = FormulaLines.fillWord(formula, leaf);
    // Items take the name of the first sash, or of the leaf when it has no sashes, and their glass
    // panes are numbered.
    if (!word) return this.addFormulaItem(formula, leaf, fans[0]?.bale ?? leaf.bale, true);
    const types: readonly number[] = word.kind === PartCode.GLASS ? [FanType.GLASS, FanType.BRIGHT] : [FanType.YARN];
    const fan = fans.find(({ type }) => types.includes(type));
    // Without a sash of a fitting type the formula adds nothing and gives no notice. The memo
    // stays empty here, while a sash reads its own.
    if (fan) this.addFill(fan, word, this.sizeOf(formula, leaf, ''));
  }

  private processFormulaFan(formula: QuotationBudgetData, fan: PartFanData): void {
    const word = FormulaLines.fillWord(formula, fan);
    if (!word) return this.addFormulaItem(formula, fan, fan.bale);
    this.addFill(fan, word, this.sizeOf(formula, fan, this.writer.readText(formula.formulaMemo, fan, ORIGIN)));
  }

  // --- panes ---

  /** Whether a formula sizes the fills of a leaf or sash. */
  static fillWord({ formulaProfileID: text }: QuotationBudgetData, part: PartData): FillWord | null {
    // Parts that are neither leaf nor sash have no words, so their formulas are always taken as
    // naming items.
    const words = isPart(part, PartCode.LEAF) ? LEAF_FILLS : isPart(part, PartCode.FAN) ? FAN_FILLS : {};
    const found = Object.entries(words).find(([word]) => QuotationUtil.isDynaVar(text, word));
    if (!found) return null;
    // What follows the word is the piece: "blfanum2" leaves "2" and gives piece 2, plain "blfanum"
    // gives null. A rest that is no number gives NaN, which fits no rail and no whole pane.
    const rest = text.slice(found[0].length);
    return { kind: found[1] as string, piece: rest ? Number(rest) : null };
  }

  /**
   * A side that can't be read becomes -1, which addFill turns away. A count that can't be read
   * becomes 1, and a larger one is capped at 10000.
   */
  private sizeOf(formula: QuotationBudgetData, part: PartData, memo: string): FormulaSize {
    const [width, height] = [formula.formulaWidth, formula.formulaHeight].map((text) => {
      const { code, data } = this.writer.read(text, part, ORIGIN);
      return code === 400 ? -1 : Number(data);
    });
    const count = this.writer.read(formula.formulaCount, part, ORIGIN);
    return { width: width!, height: height!, count: count.code === 400 ? 1 : Math.min(Number(count.data), 1e4), memo };
  }

  private addFill(fan: PartFanData, { kind, piece }: FillWord, size: FormulaSize): void {
    const { fillRails: rails } = fan;
    const [fill] = childrenOf(fan, PartUtil.FILLS);
    // Both sides must be above 0, so one failed side is enough to drop the fill.
    if (!fill || !isOver(size.width) || !isOver(size.height)) return;
    // Pieces count from 1: piece 2 takes rails[1]. Without a piece the index is -1, which finds no
    // rail.
    const rail = rails?.[(piece ?? 0) - 1];
    if (isPart(fill, PartCode.GLASS) && kind === PartCode.GLASS) {
      // A sash with rails is filled piece by piece, and a word without a fitting piece adds
      // nothing. A sash without rails takes its whole pane from a word with piece 1 or none; piece
      // 2 is passed over.
      if (rail) this.fills.addFormulaGlassSub(fill, rail, size);
      else if (!rails && (piece ?? 1) <= 1) this.fills.addGlass(fill, size);
    } else if (isPart(fill, PartCode.YARN) && kind === PartCode.YARN) {
      if (rail) this.fills.addFormulaYarnSub(fill, rail, size);
      else if (!rails && (piece ?? 1) === 1) this.fills.addYarn(fill, size);
    }
  }

  // --- items ---

  /** @param numbered whether the panes of the part are numbered */
  private addFormulaItem(formula: QuotationBudgetData, part: PartData, bale: string, numbered = false): void {
    const { profileType: type } = formula;
    const id = formula.profileIDType === BY_NUMBER ? this.findByNumber(formula, part) : formula.profileID;
    // An unknown number ends here too; findByNumber has given its notice by then.
    if (!id.trim()) return;
    const item = ProfileUtil.retrieveProfile(id, type);
    if (!item)
      return this.writer.warn(
        part,
        `ID：${id}的${ProfileType.LABELS[type] ?? ''}已停用，料单中缺少该项！`,
        ITEM_ORIGIN,
      );
    // Later spreads win, so fields from the host and the profile replace those of the same name
    // above them.
    const common = {
      deleted: false,
      originate,
      bale,
      ...hostOf(part),
      position: formula.position,
      ...profileOf(item as ProfileData),
    };
    const own = { ...common, ...sashOf(part) };
    // Types that aren't listed here write no line.
    switch (type) {
      case ProfileType.SECTION:
      case ProfileType.ACCESS_LEN:
        return this.addLength(formula, part, item as ProfileSectionData, own);
      case ProfileType.ACCESS_NUM:
        return this.addNumber(formula, part, [item as ProfileMetalData], own);
      case ProfileType.ACCESS_PAK:
        return this.addNumber(formula, part, membersOf(item as ProfileMetalPackData), own);
      case ProfileType.FILL_GLASS:
      case ProfileType.FILL_YARN:
        return this.addPanes(formula, part, own, numbered);
    }
  }

  /**
   * A failed or empty read counts as no number and gives no notice of its own here; only a number
   * that the catalog lacks does.
   */
  private findByNumber({ formulaProfileID, profileType: type }: QuotationBudgetData, part: PartData): string {
    const { code, data } = this.writer.read(formulaProfileID, part, ITEM_ORIGIN, true);
    const number = code === 400 ? '' : String(data ?? '');
    const id = ProfileUtil.retrieveProfileID(type, number);
    if (number && !id)
      this.writer.warn(part, `编号：${number}的${ProfileType.LABELS[type] ?? ''}不存在！`, ITEM_ORIGIN);
    return id;
  }

  private addLength(formula: QuotationBudgetData, part: PartData, item: ProfileSectionData, common: JsonMap): void {
    const { data, code } = this.writer.read(formula.formulaLength, part, ORIGIN);
    const length = Number(data);
    // Checked before count and colour are read, so a bar without a usable length costs no further
    // reads. NaN fails the comparison, and infinity the second test.
    if (code === 400 || !(length > 0) || !Number.isFinite(length)) return;
    const count = formula.formulaCount ? this.writer.readCount(formula.formulaCount, part, ORIGIN) : 1;
    const colour = this.writer.read(formula.formulaColor, part, ORIGIN, true).data;
    // "45-90" gives lapA "45" and lapB "90"; "45" alone leaves lapB empty.
    const [lapA = '', lapB = ''] = this.writer.readText(formula.formulaAngle, part, ORIGIN).split('-');
    const size = MathUtil.float(length, 1);
    const isBar = formula.profileType === ProfileType.SECTION;
    // Shared by all copies of the bar. An odd position lies horizontal, an even one or one that is
    // no number stands vertical.
    const line = {
      ...common,
      unit: 'mm',
      originSize: size,
      finalSize: size,
      isArc: false,
      lapA,
      lapB,
      memo: '',
      count: this.writer.count,
      direction: Number(formula.position) % 2 ? 'horizontal' : 'vertical',
      ...(isBar && { group: item.group, trompil: 1, millTenon: 1 }),
      ...(isBar ? barColour(colour, item.group) : accessoryColour(colour)),
    };
    // The formula's count makes separate lines: 3 writes three, each with the writer's own count
    // in it.
    for (let i = 0; i < count; i++)
      if (isBar) this.writer.createSection(line);
      else this.writer.createAccessLen(line);
  }

  /** Each item of a pack comes as often as the pack. */
  private addNumber(
    formula: QuotationBudgetData,
    part: PartData,
    items: readonly ProfileMetalData[],
    common: JsonMap,
  ): void {
    const { code, data } = this.writer.read(formula.formulaCount, part, ORIGIN);
    if (code === 400) return;
    for (const item of items) {
      // The fields of the metal come last, so that in a pack each member replaces what was taken
      // from the pack.
      this.writer.addMetalItem(item, Number(data), { ...common, ...metalOf(item) }, true);
    }
  }

  private addPanes(formula: QuotationBudgetData, part: PartData, common: JsonMap, numbered: boolean): void {
    const isGlass = formula.profileType === ProfileType.FILL_GLASS;
    // A failed side becomes NaN, which the test below turns away. Only the sides of yarn go
    // through MathUtil.float.
    const [width, height] = [formula.formulaWidth, formula.formulaHeight].map((text) => {
      const { code, data } = this.writer.read(text, part, ORIGIN);
      const length = code === 400 ? NaN : Number(data);
      return isGlass ? length : MathUtil.float(length, 2);
    }) as [number, number];
    if (!(width > 0) || !Number.isFinite(width) || !Number.isFinite(height)) return;
    const memo = isGlass ? this.writer.readText(formula.formulaMemo, part, ORIGIN) : '';
    const count = this.writer.readCount(formula.formulaCount, part, ORIGIN);
    for (let pane = 0; pane < count; pane++) {
      // The panes of a leaf item named "A" become "A_1" and "A_2", and the next glass formula of
      // that leaf goes on with "A_3". Yarn keeps the plain name.
      const bale = numbered && isGlass ? `${common.bale as string}_${this.glassSingleCount}` : common.bale;
      this.writer.createFill({
        ...common,
        bale,
        visible: true,
        type: formula.profileType,
        numLayers: 0,
        layerIndex: 0,
        memo,
        ...measuresOf({ width, height }),
        isRect: true,
        isIrregular: 0,
        partID: part.id,
        count: this.writer.count,
        fillBaleType: isGlass ? '固玻' : '纱网',
      });
      if (isGlass) this.glassSingleCount++;
    }
  }
}

/**
 * Entries without a metal are dropped, and a pack without a list adds no items.
 */
const membersOf = ({ metals }: ProfileMetalPackData): ProfileMetalData[] =>
  (metals ?? []).map(({ metal }) => metal).filter((metal): metal is ProfileMetalData & ProfileData => metal !== null);

/**
 * Empty text and null are ruled out first, as Number would turn both into 0.
 */
const isNumber = (value: unknown): boolean => value !== '' && value != null && !Number.isNaN(Number(value));

/** A colour by its id, or two joined by "-"; any other text is the colour in words. */
function barColour(colour: unknown, group: boolean): JsonMap {
  const known = (id: unknown): unknown => (MaterialUtil.retrieveData(String(id)) ? id : BARE);
  // One id colours both sides of a grouped profile, but only side A of any other.
  if (isNumber(colour)) return { materialAID: known(colour), ...(group && { materialBID: known(colour) }) };
  const halves = String(colour ?? '').split('-');
  // "12-15" gives A 12 and B 15, each replaced by BARE if unknown. "12-" has an empty half and so
  // stays a colour in words.
  if (halves.length === 2 && halves.every(isNumber))
    return { materialAID: known(halves[0]), materialBID: known(halves[1]) };
  return colour ? { color: colour } : {};
}

/**
 * The id is passed on without a look into the materials, and there is no side B.
 */
const accessoryColour = (colour: unknown): JsonMap =>
  isNumber(colour) ? { materialAID: colour } : colour ? { color: colour } : {};
