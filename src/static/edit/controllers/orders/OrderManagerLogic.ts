import type { OrderData } from '@edit/catalog/business/OrderData';
import { SplitSetting } from '@edit/codes/SplitSetting';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { assign } from '@edit/framework/records/assign';
import { RunMode } from '@edit/framework/session/RunMode';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { OrderListLoadCommand, type OrderSearch } from '@edit/server/business/OrderListLoadCommand';
import { runLoads } from '@edit/server/runLoads';
import { mayRepeat } from '@edit/workflow/orders/copies';
import { OrderBindCommand } from '@edit/workflow/orders/OrderBindCommand';
import { OrderSteps } from '@edit/workflow/orders/OrderSteps';
import { type Buyer, takeBuyer } from '@edit/workflow/people';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { goesApart, saveApart } from '@edit/workflow/saving/saveApart';
import { tellStoredAnew } from '@edit/workflow/saving/tellStoredAnew';

function buyerOf({ common, customer: label, customer_phone: tel }: OrderData): Buyer {
  const { communityName, street: projectAddress } = common?.customerReciver ?? {};
  return { label, tel, ...(projectAddress && { communityName, projectAddress }) };
}

/** The list of orders, and binding the open plan to one. */
export class OrderManagerLogic extends DWLogic {
  private fromGuild = false;
  /** The order that the plan is going to join. Closing the list drops it. */
  private order: OrderData | null = null;
  /** The plan had been saved before, so the order gets a copy. */
  private saveAs = false;
  /** The last call. Without an answer the next press sends it again, as long as the list is open. */
  private sent: OrderBindCommand | null = null;
  /** Pages belong to the last search. */
  private search: OrderSearch | null = null;

  /** @param state "manager" opens the plans of orders, "bind" adds the open plan to one */
  displayView(visible: boolean, state: 'manager' | 'bind' = 'manager', fromGuild = false): void {
    const { config, logics, views } = this;
    config.order.nowBrandID = '';
    this.search = this.order = this.sent = null;
    if (visible) views.orderManager?.setCurrentState(state);
    else config.orderList.list = [];
    this.fromGuild = visible && fromGuild;
    logics.design.displayView(views.orderManager, visible);
    if (!visible) return;
    if (config.runMode === RunMode.ERP && !config.dealer.loaded) new DealerListLoadDataCommand(true).execute();
    this.goto(1);
  }

  close(): void {
    if (this.fromGuild) this.logics.guild.displayView(true);
    this.displayView(false);
  }

  /** Searches with what the panel's fields hold. */
  updateOrderList(): void {
    this.search = this.views.orderManager?.search ?? null;
    this.goto(1);
  }

  goto(page: number): void {
    this.execute(new OrderListLoadCommand(page, this.config.order.nowBrandID || null, this.search));
  }

  enableList(enabled: boolean): void {
    this.views.orderManager?.setOrderListEnabled(enabled);
  }

  /** Makes the plan a line of an order. */
  async bindToOrder(order: OrderData): Promise<void> {
    const lock = ProjectUtil.retrieveOrderLock(order);
    if (lock) {
      this.enableList(true);
      return this.switchState('failure', lock); // before the plan is saved for its customer
    }
    this.order = order;
    if (this.sent?.lost && this.sent.orderid === order.id) {
      this.enableList(true);
      return this.execute(this.sent);
    }
    if (this.config.runMode === RunMode.ERP) {
      if (!this.config.dealer.loaded) await runLoads([new DealerListLoadDataCommand(true)]);
      if (this.order !== order) return;
      this.setCurrentDealer(order.service_id);
    }
    if (this.plan) await this.startBind(order, this.plan);
  }

  /** Takes the order's store as the chosen one, also when the list shows another page or a search. */
  setCurrentDealer(storeID: string): boolean {
    const { list, listMap } = this.config.dealer;
    const dealer = list.find((one) => one.storeID === storeID) ?? listMap.get(storeID);
    if (dealer) this.logics.dealer.setDealer(dealer);
    return Boolean(dealer);
  }

  private async startBind(order: OrderData, plan: ProjectData): Promise<void> {
    const isOwn = !ProjectUtil.retrieveLock(); // a colleague's plan is copied as it is stored
    // An unchanged plan is ordered in its newest state, and doesn't overwrite a colleague's changes.
    const isUnchanged = Boolean(plan.id) && !plan.needSave;
    if (isOwn && isUnchanged && (await tellStoredAnew(plan))) return this.displayView(false);
    if (this.order !== order) return;
    const wasPlacable = this.config.order.placable;
    const isApart = goesApart(plan, buyerOf(order));
    this.saveAs = Boolean(plan.id) && !isApart;
    if (isApart) await this.saveFor(order, plan);
    else if (isOwn) await runLoads([new ProjectSaveCommand(plan, { tip: false })]);
    this.enableList(true);
    if (this.order !== order) return;
    const isStored = (!isOwn || plan.saveSuccess) && (await mayRepeat(plan));
    // The save has told the user when the plan is in an order already.
    const hasJoined = wasPlacable && !this.config.order.placable;
    if (isStored && !hasJoined && !plan.orderOptionsChanged && plan === this.plan) this.chooseSplit(plan);
    else this.displayView(false);
  }

  /** Saves the plan as a new one for the order's customer. The stored one stays with the customer it was drawn for. */
  private async saveFor(order: OrderData, plan: ProjectData): Promise<void> {
    const nameAsBefore = this.logics.project.names.hold();
    const buyer = buyerOf(order);
    takeBuyer(buyer);
    assign(plan, { user: buyer.label ?? '', tel: buyer.tel ?? '' });
    await saveApart(plan);
    if (!plan.saveSuccess) nameAsBefore();
  }

  private chooseSplit(plan: ProjectData): void {
    const hindrance = OrderSteps.hindrance(plan, this.config);
    if (hindrance) return this.switchState('failure', hindrance);
    const { autoSplit } = this.config.setting;
    if (plan.ownModules.length > 1 && autoSplit === SplitSetting.ASK)
      this.switchState('split', '拆分后一个框一个子订单');
    else this.submitOrder(autoSplit === SplitSetting.SPLIT);
  }

  /** @param split each frame becomes a line of its own */
  submitOrder(split = false): void {
    const { order, plan } = this;
    if (!order || !plan) return;
    this.switchState('loading', '订单绑定中，请稍后...');
    this.sent = new OrderBindCommand(order.id, plan.id, plan.count, split, this.saveAs);
    this.execute(this.sent);
  }

  /** @param state "idle", "loading", "split", "failure", or "unsure" when the plan may be in the order all the same */
  switchState(state: string, message = ''): void {
    this.views.orderManager?.switchState(state, message);
  }
}
