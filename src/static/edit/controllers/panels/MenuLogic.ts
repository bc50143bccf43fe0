import type { MenuData } from '@edit/catalog/business/MenuData';
import { SourceType } from '@edit/codes/SourceType';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { EventBus } from '@edit/framework/messages/EventBus';
import { Boot } from '@edit/framework/session/Boot';
import { Network } from '@edit/framework/session/Network';
import { RunMode } from '@edit/framework/session/RunMode';
import { SessionKey } from '@edit/server/http/SessionKey';
import { readHosts } from '@phone/settings/hosts';

/** What an entry of the print menu carries: the form, its report file if it has one, and where that gets its data. */
type PrintForm = readonly [code: string, report: string, service: string];

/** The operations that menus may name. */
const CALLBACKS = [
  'create',
  'open',
  'save',
  'saveAs',
  'exit',
  'publish',
  'finish',
  'orderManagement',
  'placeOrder',
  'budget',
  'price',
  'bindOrder',
  'addOrderHole',
  'setting',
  'modelingSave',
  'fullscreen',
  'printPlan',
] as readonly string[] as readonly ('create' | 'printPlan')[];

/** A tab of the top menu, and where it stands on the page, in px. */
interface Tab {
  readonly data: MenuData;
  readonly x: number;
  readonly width: number;
}

/** The top menu and printing. */
export class MenuLogic extends DWLogic {
  /** Label of the tab that the pointer is over. */
  private menuItemOveredLabel = '';

  /** Runs an entry of a menu by the operation it names. */
  executeMenuItemCallback({ callback, callbackArgs, domin }: MenuData): void {
    const operation = CALLBACKS.find((name) => name === callback);
    if (operation === 'printPlan') this.printPlan(callbackArgs as PrintForm, domin);
    else if (operation) this[operation]();
  }

  // --- plans ---

  /** A new plan starts empty, without asking for a model of the library. */
  create(): void {
    this.config.specalNew = true;
    this.logics.project.newPlan();
  }

  /** The panel asks for its first page itself. */
  open(): void {
    this.logics.design.displayView(this.views.myProject, true);
  }

  save(): void {
    this.logics.project.save();
  }

  saveAs(): void {
    this.logics.project.saveAs();
  }

  /** A model of the library is always asked about, a plan when it has unsaved changes. */
  exit(): void {
    const { design } = this.logics;
    if (this.isModel) design.exitModeling();
    else design.exit(true);
  }

  publish(): void {
    this.logics.project.publish();
  }

  finish(): void {
    if (this.isModel) this.logics.design.exitModeling();
    else this.logics.project.finish();
  }

  /** Stores the plan as a model of the window library. */
  modelingSave(): void {
    if (this.plan) this.logics.modeling.displaySave(true);
  }

  private get isModel(): boolean {
    return Boolean(this.config.modeling.modelingID);
  }

  // --- orders ---

  /** @param kind "bind" adds the plan to an order, "manager" opens the plans of orders */
  manageOrder(kind: string): void {
    const { order, orderManager } = this.logics;
    const { plan } = this;
    if (kind === 'manager') orderManager.displayView(true, 'manager');
    else if (kind === 'bind' && plan && !order.hindrance && !this.refusePublic())
      order.askFirst(plan, () => orderManager.displayView(true, 'bind'));
  }

  orderManagement(): void {
    this.manageOrder('manager');
  }

  bindOrder(): void {
    if (!this.refusePublic()) this.manageOrder('bind');
  }

  placeOrder(): void {
    this.logics.order.placeOrder();
  }

  /** A new plan for another opening of the open order. */
  addOrderHole(): void {
    this.logics.project.addOrderHole();
  }

  /** A brand's public plan can only be ordered as the user's own copy. */
  private refusePublic(): boolean {
    const isPublic = this.config.runMode === RunMode.CVN && this.plan?.sourcetype === SourceType.BRAND;
    if (isPublic) CVAlert.show('提示', '该方案为公开方案，请先另存再绑定订单！');
    return isPublic;
  }

  // --- the menu below a tab ---

  /** The pointer has come over a tab: what belongs to it floats below. */
  showMenuSubFloat({ data, width, x }: Tab): void {
    if (data.label === this.menuItemOveredLabel) return;
    if (!data.hasChild) return this.hideMenuSubFloat();
    this.menuItemOveredLabel = data.label;
    this.config.menu.subs = data.children!;
    this.views.menu?.showSub(data, x + width / 2);
  }

  hideMenuSubFloat(): void {
    this.menuItemOveredLabel = '';
    this.views.menu?.showSub(null);
  }

  // --- panels ---

  budget(): void {
    this.logics.budget.displayView(true);
  }

  price(): void {
    this.logics.price.displayView(true);
  }

  setting(): void {
    this.logics.setting.displayView(true);
  }

  /** The editor fills its window already. */
  fullscreen(): void {}

  // --- printing ---

  /**
   * Opens a form with the plan, or with its order. The address carries the session key: it goes to the shop's own
   * servers only, and nowhere but to the page that shows it.
   * @param domin base address of the store's print service
   */
  printPlan([code, report, service]: PrintForm, domin = ''): void {
    if (Network.isLost) return void CVPrompt.show('当前没有网络，无法打印');
    const { config, plan } = this;
    const { orderID } = config.order;
    const planID = plan?.id ?? '';
    const key = encodeURIComponent(config.key ?? '');
    const id = encodeURIComponent(orderID || (report ? planID : `${planID}-plan`));
    if (report) {
      const page = `${readHosts().reportHost || config.erpHost}demo/reportJsp/showReport.jsp`;
      const kind = orderID ? '' : 'plan';
      EventBus.emit('print', `${page}?rpx=${report}&getkey=${key}&urls=${service}&id=${id}&ids=${kind}`);
      return;
    }
    const page = `${domin.replace(/\/$/, '')}/handle/print/${code}-${id}`;
    if (SessionKey.isFor(page) || Boot.own(page)) EventBus.emit('print', `${page}?getkey=${key}`);
    else CVPrompt.show('打印服务地址无效，无法打印！');
  }
}
