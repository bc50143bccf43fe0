import { PriceItemType } from '@edit/codes/PriceItemType';
import { PartData } from '@edit/document/parts/PartData';
import type { PriceData } from '@edit/document/plan/PriceData';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { RunMode } from '@edit/framework/session/RunMode';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { hasMarkup } from '@edit/quotation/price/hasMarkup';
import { PriceSumUtil } from '@edit/quotation/price/PriceSumUtil';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { PriceTrial } from './PriceTrial';

/** What the user enters for a line; it may have an amount without a unit price or quantity. */
export interface PriceValues {
  label: string;
  univalent: number | null;
  count: number | null;
  price: number;
}

/** The price sheet: opens its panel with a sheet that is up to date, and takes over what the user changes. */
export class PriceLogic extends DWLogic {
  readonly trial = new PriceTrial();
  /** Amounts were rounded to whole numbers last. */
  isRound = false;

  /** The price sheet of the plan. A cleared drawing has none, though its sheet stays for an undo. */
  get sheet(): PriceData | null {
    const { plan } = this;
    return plan?.emptyParts && plan.priceOutdated ? null : (plan?.price ?? null);
  }

  // --- the panel ---

  displayView(visible: boolean): void {
    const { config, logics, plan, views } = this;
    logics.design.displayView(views.price, visible);
    logics.sketch.updateThumb(plan);
    if (!visible || !plan) return;
    // Prices depend on the store: choosing one makes the sheet.
    if (config.runMode === RunMode.ERP && !config.dealer.data?.storeID) logics.dealer.displayView(true, 'price');
    else this.bringUpToDate(plan);
  }

  /** Shows the sheet as it is, with all changes by hand, and brings it up to date only if needed. */
  showSheet(): void {
    const { logics, plan, views } = this;
    if (plan?.priceOutdated || plan?.needCalculate) this.displayView(true);
    else logics.design.displayView(views.price, true);
  }

  /** Today's price, when the catalog's prices have changed since the user changed the sheet by hand. */
  get news(): number | null {
    const { plan } = this;
    const { cost, modified } = plan?.price ?? {};
    if (!cost || !modified || plan!.needCalculate || ProjectUtil.retrieveLock()) return null;
    const today = new ProjectExportPriceCommand(plan!).compare();
    return today.cost === cost ? null : today.amount;
  }

  private bringUpToDate(plan: ProjectData): void {
    if (plan.empty || !plan.hasPassed) return;
    if (plan.needValidate || plan.needCalculate) this.runThenShow(new ProjectResultsCommand(plan));
    else if (plan.needPrice && plan.price?.modified) this.load(plan, () => this.ask(plan));
    else if (plan.needPrice) this.confirmPrice();
  }

  private ask(plan: ProjectData): void {
    const buttons = [
      { label: '重置', callback: () => this.confirmPrice() },
      { label: '保留', callback: () => this.cancelPrice() },
    ];
    const { change } = new ProjectExportPriceCommand(plan).compare();
    CVAlert.show('提示', `方案报价已经修改，是否覆盖已修改的报价？\n${change}`, null, ...buttons);
  }

  /** Makes the sheet anew after a question. Closing the panel without confirming takes that back. */
  renew(): void {
    if (!this.plan || this.logics.project.refusesEdits()) return;
    const buttons = [
      { label: '是', callback: () => this.exportPrice(true) },
      { label: '否', callback: null },
    ];
    CVAlert.show('提示', '是否重新计算报价数据？', null, ...buttons);
  }

  confirmPrice(): void {
    this.exportPrice();
  }

  cancelPrice(): void {
    if (this.plan) this.plan.needPrice = this.plan.priceOutdated = false;
  }

  /** Loads what prices need. If something is missing the present sheet stays: a new one would look complete. */
  private load(plan: ProjectData, then: () => void): void {
    // Blocks the panel: a line that is changed now would be lost with its sheet, or come twice in the next one.
    const release = this.logics.design.holdLoading('加载报价数据...', HttpUtils.stopWaiting);
    const load = new ProjectPreValidateCommand(plan);
    load.addEventListener(CommandEvent.COMMAND_END, () => {
      release();
      if (load.success && plan === this.plan) then();
    });
    this.execute(load);
  }

  private runThenShow(command: DWCommand, then = (): void => {}): void {
    command.addEventListener(CommandEvent.COMMAND_END, () => {
      then();
      this.views.price?.updateData();
    });
    this.execute(command);
  }

  /**
   * Makes the sheet anew. A plan that was opened brings its sheet along, but not the prices that it was made from.
   * @param isTried in the panel, to see what the whole costs without its discount
   */
  exportPrice(isTried = false): void {
    const { plan } = this;
    if (!plan) return;
    this.load(plan, () => {
      const { price: former } = plan;
      if (isTried && former) assign(former, { modified: true, tmpDiscount: 1 }); // then a new price isn't reported
      this.runThenShow(new ProjectExportPriceCommand(plan), () => {
        if (isTried) plan.price!.agreed = former?.agreed ?? null;
        // Orders take the stored price.
        if (plan === this.plan && plan.price?.amount !== former?.amount) this.trial.markChanged(false);
      });
    });
  }

  /** @param state "s2" sets the discount of a line, "s4" that of all */
  displayDiscount(visible: boolean, state = 's1', line: PriceItemData | null = null): void {
    const { discount } = this.views;
    if (visible && this.logics.project.refusesEdits()) return;
    discount?.setVisible(visible);
    if (visible) discount?.setData(line, state);
  }

  /** @param state "add" or "edit" */
  displayPriceItemERP(visible: boolean, state = 'add', line: PriceItemData | null = null): void {
    const { priceItemERP } = this.views;
    if (visible && this.logics.project.refusesEdits()) return;
    priceItemERP?.setVisible(visible);
    if (visible && line) priceItemERP?.setData(line, state);
  }

  /** The platform has no line editor of its own. */
  displayPriceItemCVN(visible: boolean, state = 'add', line: PriceItemData | null = null): void {
    this.displayPriceItemERP(visible, state, line);
  }

  /** Takes lines off the sheet. A generated one stays in the file as deleted. */
  delPriceItem(lines: readonly PriceItemData[]): void {
    const shown = this.plan?.price?.itemsInView ?? [];
    for (const line of lines) {
      const place = shown.lastIndexOf(line);
      if (place < 0) continue;
      shown.splice(place, 1);
      if (!line.isCustom) this.markItemDeleted(line.code);
    }
  }

  markItemDeleted(code: string): void {
    const twin = this.plan?.price?.items.find((line) => line.code === code);
    if (twin) twin.deleted = true;
  }

  // --- edits ---

  /** Asks for a line of the user's own, for the selected frame or post. It joins the sheet once it is confirmed. */
  addPriceItem(): void {
    const { dealer, select } = this.config;
    const [selected] = select.selectedItems.flatMap((item) => (item instanceof PartData && item.host) || []);
    const host = selected ?? this.plan?.currHost;
    const line = new PriceItemData({
      deleted: false,
      bale: '',
      label: '',
      type: PriceItemType.MARKUP,
      isSale: true,
      isCustom: true,
      univalentFormula: '',
      countFormula: '',
      priceFormula: '',
      discountFormula: '',
      univalentModified: true,
      hostID: host?.id ?? '',
      hostBale: host?.bale ?? 'K1',
      magnification: 1,
      tmpDiscount: 1,
      price: 0,
      amount: 0,
      discount: dealer.data?.storeID ? VariableUtil.modnum(dealer.data.discount, -1, 1) : 1,
    });
    this.displayPriceItemERP(true, 'add', line);
  }

  /** Takes over what the user has entered for a line, which may be a new one. */
  changePriceItem(line: PriceItemData, { label, univalent, count, price }: PriceValues): void {
    const sheet = this.plan?.price;
    if (!sheet) return;
    const isOther = (old: number | null, value: number | null): boolean => old !== value;
    line.univalentModified ||=
      isOther(line.hasUnivalent ? line.univalent : null, univalent) ||
      isOther(line.hasCount ? line.count : null, count);
    assign(line, { label, univalent: univalent ?? NaN, count: count ?? NaN, price });
    if (!sheet.itemsInView.includes(line)) sheet.itemsInView.push(line);
    this.calcAmount(line);
    this.calcTotalPrice(sheet);
    this.calcTotalAmount(sheet);
    this.trial.markChanged(!line.isCustom);
  }

  removePriceItems(lines: readonly PriceItemData[]): void {
    const sheet = this.plan?.price;
    if (!sheet || !lines.length || this.logics.project.refusesEdits()) return;
    this.delPriceItem(lines);
    this.calcTotalPrice(sheet);
    this.calcTotalAmount(sheet);
    this.trial.markChanged(lines.some(({ isCustom }) => !isCustom));
  }

  /** The discount that the customer sees. */
  discountOf({ discount, tmpDiscount }: PriceItemData): number {
    return hasMarkup() ? tmpDiscount : discount;
  }

  /** @param line none for all that may be discounted */
  changeDiscount(line: PriceItemData | null, factor: number): void {
    const sheet = this.plan?.price;
    if (!sheet) return;
    const isPlatform = hasMarkup();
    if (!line) {
      if (isPlatform) this.updateCVNDisount(factor);
      else this.updateERPDisount(factor);
      return this.trial.markChanged(!isPlatform);
    }
    if (this.discountOf(line) === factor) return;
    if (isPlatform) line.tmpDiscount = factor;
    else line.discount = factor;
    this.calcAmount(line);
    this.calcTotalAmount(sheet);
    this.trial.markChanged(!line.isCustom);
  }

  /** @param rule 0 leaves amounts as they are, 1 rounds them to whole numbers, 2 drops their fractions */
  orderCombox(rule: number): void {
    const { sheet } = this;
    if (![0, 1, 2].includes(rule)) return void CVPrompt.show('无对应程序');
    if (!sheet?.itemsInView.length) return;
    // Stored sheets may lack the rule: their amounts aren't rounded.
    const state = (): string => [sheet.amountRule || 0, ...sheet.itemsInView.map(({ amount }) => amount)].join();
    const before = state();
    if (rule === 2) this.sumERPDisount();
    else this.roundDisount((this.isRound = rule === 1));
    sheet.amountRule = rule;
    // The panel applies its rule whenever it shows the sheet, mostly without an effect.
    if (state() !== before) this.trial.markChanged();
  }

  // --- sums ---

  /** For a sheet just made: the mark-up is multiplied in. @param forStore what the store itself pays */
  calculate(sheet: PriceData, forStore = false): void {
    PriceSumUtil.calculate(sheet, hasMarkup(forStore));
  }

  calcAmount(line: PriceItemData, forStore = false): void {
    PriceSumUtil.calcAmount(line, hasMarkup(forStore));
  }

  calcTotalPrice(sheet: PriceData): void {
    PriceSumUtil.calcTotalPrice(sheet);
  }

  calcTotalAmount(sheet: PriceData): void {
    PriceSumUtil.calcTotalAmount(sheet);
  }

  // --- discounts and rounding of the whole sheet ---

  updateCVNDisount(factor: number): void {
    if (this.plan?.price) this.plan.price.tmpDiscount = factor;
    this.change((line) => {
      line.tmpDiscount = factor;
      this.calcAmount(line);
    });
  }

  updateERPDisount(factor: number): void {
    this.change((line) => {
      if (!line.isSale) return;
      line.discount = factor;
      this.calcAmount(line);
    });
  }

  roundDisount(isRound = false): void {
    this.change((line) => {
      this.calcAmount(line);
      if (isRound) line.amount = MathUtil.float(line.amount, 0);
    });
    if (this.plan?.price) this.calcTotalPrice(this.plan.price);
  }

  sumERPDisount(): void {
    this.change((line) => {
      this.calcAmount(line);
      line.amount = Math.floor(line.amount);
    });
  }

  private change(work: (line: PriceItemData) => void): void {
    const sheet = this.plan?.price;
    if (!sheet) return;
    sheet.itemsInView.forEach(work);
    this.calcTotalAmount(sheet);
  }
}
