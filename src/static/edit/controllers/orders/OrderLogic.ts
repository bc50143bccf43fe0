import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { SourceType } from '@edit/codes/SourceType';
import { SplitSetting } from '@edit/codes/SplitSetting';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { RunMode } from '@edit/framework/session/RunMode';
import { CustomerListLoadDataCommand } from '@edit/server/business/CustomerListLoadDataCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { runLoads } from '@edit/server/runLoads';
import { mayRepeat } from '@edit/workflow/orders/copies';
import { CustomerSaveCommand } from '@edit/workflow/orders/CustomerSaveCommand';
import { OrderAddCommand, type OrderDetails } from '@edit/workflow/orders/OrderAddCommand';
import { OrderSteps } from '@edit/workflow/orders/OrderSteps';
import { PlanForOrder } from '@edit/workflow/orders/PlanForOrder';

/** Placing an order for the open plan. */
export class OrderLogic extends DWLogic {
  /** What is ordered once the plan is saved. Closing the panel before drops it. */
  private wanted: OrderDetails | null = null;
  /** The last order that was sent. Without an answer the next press sends it again, as long as the panel is open. */
  private sent: OrderAddCommand | null = null;

  /** Why no order can be placed now; null when one can. */
  get hindrance(): string | null {
    return OrderSteps.hindrance(this.plan, this.config);
  }

  /** Checks the plan and asks for what the order still needs. */
  placeOrder(): void {
    const { config, plan } = this;
    if (!plan || this.hindrance) return;
    if (config.runMode === RunMode.CVN && plan.sourcetype === SourceType.BRAND) {
      CVAlert.show('提示', '该方案为公开方案，请先另存再下单！', null, { label: '确定', callback: null });
      return;
    }
    this.askFirst(plan, () => this.begin(plan));
  }

  /** Asks before ordering a plan that the shop may not be able to make. @param go orders the plan */
  askFirst({ passValidate }: ProjectData, go: () => void): void {
    if (passValidate !== ValidateStateConsts.LIMIT_FAILED) return go();
    const question = '方案限制未通过，可能无法制作，是否继续下单？';
    CVAlert.show('提示', question, null, { label: '继续下单', callback: go }, { label: '取消', callback: null });
  }

  private begin(plan: ProjectData): void {
    const { config } = this;
    this.displayView(true);
    void runLoads([new CustomerListLoadDataCommand()], { unasked: true });
    if (config.setting.autoSplit !== SplitSetting.ASK || plan.ownModules.length < 2) return;
    const buttons = [
      { label: '是', callback: () => this.settingSplitT(true) },
      { label: '否', callback: () => this.settingSplitT(false) },
    ];
    CVAlert.show('提示', '方案包含多个框或转角料，是否需要拆分订单？', null, ...buttons);
  }

  /** @param split whether each frame becomes a line of its own */
  settingSplitT(split: boolean): void {
    this.config.autoSplit = split;
    this.views.order?.settingSplitT(split);
  }

  displayView(visible: boolean): void {
    const { config, logics, plan, views } = this;
    this.wanted = null;
    this.sent = null;
    if (visible && plan) {
      plan.label ||= ProjectUtil.createName();
      logics.sketch.updateThumb(plan);
      if (config.runMode === RunMode.ERP && plan.needPrice) {
        if (!config.dealer.data?.storeID) logics.dealer.displayView(true, 'price');
        else if (!plan.price) logics.price.exportPrice();
      }
    }
    this.switchState('editing');
    logics.design.displayView(views.order, visible);
  }

  /** @param split each frame becomes an order line */
  async submitOrder(details: OrderDetails, split = true): Promise<void> {
    if (!this.plan) return;
    if (this.sent?.lost) return this.execute(this.sent);
    this.wanted = details;
    const ordered = new PlanForOrder(this.plan);
    if (!(await ordered.passesStill())) return this.displayView(false);
    if (!(await ordered.save(details.projectName, () => this.displayView(false)))) return this.switchState('editing');
    if (this.wanted === details) await this.order(ordered, details, split);
  }

  private async order({ isCopied, isSaved, plan }: PlanForOrder, details: OrderDetails, split: boolean): Promise<void> {
    // The check before the save has told the user what has changed.
    if (plan.orderOptionsChanged) return this.displayView(false);
    if (!(await mayRepeat(plan))) return this.switchState('editing');
    const isDrawnOn = plan.saveSuccess && plan.needSave; // the server orders what was saved
    if (plan !== this.plan || isDrawnOn) return this.switchState('editing');
    const { hindrance } = this; // the check before the save may have found something
    if (hindrance) return this.switchState('failure', hindrance);
    this.sent = new OrderAddCommand(details, isSaved, split, isCopied);
    this.execute(this.sent);
  }

  /** @param state "editing", "loading", "failure", or "unsure" when the order may have been placed all the same */
  switchState(state: string, message = ''): void {
    this.views.order?.switchState(state, message);
  }

  /** Stores the customer and loads the list anew. If others were faster, the user reads their version first. */
  async saveCustomer(customer: CustomerData): Promise<void> {
    const release = this.logics.design.holdLoading('顾客保存中，请稍后...', HttpUtils.stopWaiting);
    const save = new CustomerSaveCommand(customer);
    await runLoads([save]);
    if (!save.lost) await runLoads([new CustomerListLoadDataCommand()]);
    release();
    const now = this.config.customer.list.find(({ id }) => id === customer.id);
    if (!now) return;
    assign(customer, pick(now, 'edit_time', 'houseNumber', 'elementNumber', 'roomNumber')); // no form shows these
    const texts = [now.label, now.tel, now.communityName, now.projectAddress].filter(Boolean).join('，');
    if (save.overtaken) CVPrompt.show(`该顾客已在别处修改为：${texts}。请核对后重新保存！`);
  }

  /** The panels show the present store and customer when they are opened. */
  setDealerAddress(): void {}

  setCustomerAddress(): void {
    this.views.project?.resetCustomerAddress();
  }

  /** In a window of its own, which can't reach this one. */
  linkOrder(address: string): void {
    if (/^https?:\/\//i.test(address)) window.open(address, '_blank', 'noopener');
  }
}
