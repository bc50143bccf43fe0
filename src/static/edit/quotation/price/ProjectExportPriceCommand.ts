import type { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { FormulaResult } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { PriceData } from '@edit/document/plan/PriceData';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { withCoords } from '@edit/document/plan/withCoords';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { IDUtil } from '@edit/framework/core/IDUtil';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import { assign } from '@edit/framework/records/assign';
import { Memo } from '@edit/framework/records/Memo';
import type { JsonMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { MathUtil } from '@edit/geometry/MathUtil';
import { hasMarkup } from './hasMarkup';
import { PriceSumUtil } from './PriceSumUtil';
import { PriceUtil } from '../formula/PriceUtil';
import { VariableProjectUtil } from '../formula/VariableProjectUtil';
import { VariableUtil } from '../formula/VariableUtil';

/** Digits that the price of a line is rounded to, by the catalog's rule; all others 2. */
const DIGITS: Readonly<Record<number, number>> = { 1: 0, 3: -1 };

/** What a price item yields for a part: a line, and its discount where discounts count. */
interface Line {
  raw: JsonMap;
  discount: number;
}

/**
 * Makes the price sheet of a plan from the price items of its parts. Lines that the user has added stay, and so does a
 * discount for all lines; what was changed of single ones doesn't. On the platform there is a second sheet, by which the
 * store pays.
 */
export class ProjectExportPriceCommand extends DWCommand {
  /** Both sheets have the same lines. */
  private readonly lines = new Map<PartData, readonly Line[]>();

  /** @param onlyCustom leaves only the lines that the user has added */
  constructor(
    readonly project: ProjectData,
    private readonly onlyCustom = false,
  ) {
    super({ revokable: false });
  }

  private get dealer() {
    const { data } = this.config.dealer;
    // Without a store, or terms of its own, prices stay as they are.
    const factor = (text?: string): number => (data?.storeID && Number(text) > 0 ? Number(text) : 1);
    return { discount: factor(data?.discount), magnification: factor(data?.magnification) };
  }

  override processExecute(): void {
    const { onlyCustom, project } = this;
    const { isAsQuoted, price: old, priceForStore } = project;
    // An ordered plan keeps the price that it was ordered for, unless it was drawn on since.
    if (isAsQuoted && project === this.plan && ProjectUtil.retrieveLock()) return void (project.needPrice = false);
    this.work(() => {
      project.price = this.createSheet(ownLines(old), false);
      if (this.config.runMode === RunMode.CVN) project.priceForStore = this.createSheet(ownLines(priceForStore), true);
    });
    const { amount } = project.price!;
    project.totalPrice = amount;
    project.needPrice = false;
    project.priceOutdated = onlyCustom || project.needValidate; // an unchecked design still has its former sizes
    // The shop's prices have changed since the quotation, and the customer may know the old one. A failed plan had
    // none.
    if (old?.items.length && !old.modified && isAsQuoted && !onlyCustom && old.amount !== amount) {
      const news = `价格数据有更新，结算金额由￥${old.amount.toFixed(2)}变为￥${amount.toFixed(2)}！`;
      CVAlert.show('报价', news, null, READ);
      if (project === this.plan) this.logics.project.work.offerSave(); // orders take the stored price
    }
  }

  /** Formulas find leaves from the foot up, as the calculation does. */
  private work(make: () => void): void {
    const { project } = this;
    this.lines.clear();
    OpenPlan.within(project, () => withCoords(project, 'a3d', () => Memo.within(make)));
  }

  /** Makes a new sheet beside the present one, which stays. */
  compare() {
    const { price: old } = this.project;
    const own = ownLines(old).map((line) => line.clone());
    let sheet = new PriceData();
    this.logics.notice.collect(() => this.work(() => (sheet = this.createSheet(own, false))));
    const { amount, cost } = sheet;
    if (!old) return { amount, change: '', cost, isSame: false };
    const sums = `原报价￥${old.amount.toFixed(2)}，按当前方案重新报价￥${amount.toFixed(2)}。`;
    const lost = changesByHand(old, sheet).join('、');
    const isSame = old.cost === cost && givenLines(old) === givenLines(sheet);
    return { amount, change: lost ? `${sums}\n覆盖后以下调整将失效：${lost}。` : sums, cost, isSame };
  }

  /** @param own lines that the user has added */
  private createSheet(own: readonly PriceItemData[], forStore: boolean): PriceData {
    const sheet = new PriceData();
    sheet.project = this.project;
    if (hasMarkup(forStore)) sheet.tmpDiscount = this.project.price?.tmpDiscount ?? 1;
    if (!this.onlyCustom) for (const part of this.project.parts.toArray()) this.generatePrice(part, sheet, forStore);
    for (const line of own) this.updateHost(line);
    sheet.itemsInView.push(...own);
    PriceSumUtil.calculate(sheet, hasMarkup(forStore));
    sheet.modified = false;
    return sheet;
  }

  /** Gives a line the present number of its frame, or the main frame when its own is gone: orders go by frames. */
  private updateHost(line: PriceItemData): void {
    const { mainCorner, mainFrame, modules } = this.project;
    const host = modules.find(({ id }) => id === line.hostID) ?? mainFrame ?? mainCorner;
    if (!host) return;
    line.hostID = host.id;
    line.hostBale = host.bale;
  }

  /** Whether a part is priced: it is shown, belongs to the plan's own frames and has passed the validation. */
  generateAvailable(part: PartData): boolean {
    return (
      isPart(part, PartCode.FRAME, PartCode.LEAF, PartCode.FAN, PartCode.CORNER) &&
      part.visible &&
      part.host !== null && // a damaged plan may hold leaves whose frame is gone
      !part.hasFailed &&
      PartUtil.inHost(part)
    );
  }

  /** Adds the lines of a part to a sheet. */
  generatePrice(part: PartData, sheet: PriceData, forStore = false): void {
    if (!this.generateAvailable(part)) return;
    const markedUp = hasMarkup(forStore);
    const { magnification } = this.dealer;
    let lines = this.lines.get(part);
    if (!lines) {
      lines = (part.template?.quotationPrices ?? []).map((item) => this.lineOf(part, item));
      this.lines.set(part, lines);
    }
    for (const { raw, discount } of lines) {
      const { tmpDiscount } = sheet;
      const factors = markedUp ? { discount: 1, magnification, tmpDiscount } : { discount, magnification: 1 };
      const code = String(IDUtil.generateID());
      const make = (): PriceItemData => assign(new PriceItemData({ ...raw, ...factors }), { code });
      const line = make();
      sheet.items.push(line);
      if (line.price) sheet.itemsInView.push(make());
    }
  }

  private lineOf(part: PartData, item: QuotationPriceData): Line {
    const { project } = this;
    const { formulaUnivalent, formulaCount, formulaPrice, formulaDiscount } = item;
    const host = part.host!;
    const opening = VariableProjectUtil.openingFor(item, project);
    const number = (formula: string, digits: number): number =>
      formula ? this.read(part, formula, VariableUtil.value(formula, part, project, digits, true, opening), digits) : 0;
    const univalent = number(formulaUnivalent, 2);
    const count = number(formulaCount, 4);
    const result = formulaPrice ? PriceUtil.price(formulaPrice, univalent, count, part, project, opening) : {};
    const price = this.read(part, formulaPrice, result, DIGITS[item.amount_getints] ?? 2);
    const discount = formulaDiscount ? number(formulaDiscount, 2) : this.dealer.discount;
    const raw = {
      deleted: false,
      bale: part.bale,
      hostID: host.id,
      hostBale: host.bale,
      belongBale: host.bale,
      type: item.type,
      typeName: item.typeName,
      label: item.label,
      partType: item.partType,
      univalentFormula: formulaUnivalent,
      countFormula: formulaCount,
      priceFormula: formulaPrice,
      discountFormula: formulaDiscount,
      univalent,
      count,
      price,
      cost: price,
      isSale: item.discount,
      tmpDiscount: 1,
      isCustom: false,
      univalentModified: false,
    };
    return { raw, discount: item.discount ? discount : 1 };
  }

  /** The number that a formula yields. The shop learns which formula has none. */
  private read(part: PartData, formula: string, { code, data, error }: FormulaResult, digits: number): number {
    const value = VariableUtil.modnum(data);
    const isEndless = !Number.isFinite(value);
    if (code === 400 || isEndless) {
      const message = error ?? `表达式：${formula} 的结果不是有效数字！`;
      this.logics.notice.tip(new NoticeData(part, message, 'warning', `${part.host!.bale}报价`));
    }
    return isEndless ? 0 : MathUtil.float(value, digits);
  }
}

const ownLines = (sheet: PriceData | null): PriceItemData[] =>
  sheet?.itemsInView.filter(({ isCustom }) => isCustom) ?? [];

/** The lines that the catalog has given a sheet, without the user's changes. Lines that cost nothing aren't stored. */
const givenLines = ({ items }: PriceData): string =>
  JSON.stringify(items.flatMap(({ bale, cost, label }) => (cost ? `${bale} ${label} ${cost}` : [])).sort());

/** Names the changes by hand that a new sheet would lose. */
function changesByHand(old: PriceData, fresh: PriceData): string[] {
  const keyOf = ({ bale, label }: PriceItemData): string => `${bale} ${label}`;
  const discounts = new Map(fresh.items.map((line) => [keyOf(line), line.discount]));
  const lines = old.itemsInView.filter(({ isCustom }) => !isCustom);
  const isDiscounted = (line: PriceItemData): boolean =>
    line.tmpDiscount !== fresh.tmpDiscount || (discounts.get(keyOf(line)) ?? line.discount) !== line.discount;
  const isPriced = ({ cost, magnification, price, univalentModified }: PriceItemData): boolean =>
    !univalentModified && price !== MathUtil.float(cost * magnification, 2);
  return [
    ...(lines.some(isDiscounted) ? ['打折'] : []),
    ...(lines.some(({ univalentModified }) => univalentModified) ? ['修改单价或数量'] : []),
    ...(lines.some(isPriced) ? ['修改金额'] : []),
    ...(old.items.some(({ deleted }) => deleted) ? ['删除项目'] : []),
    ...(old.amountRule > 0 ? ['金额取整'] : []),
  ];
}
