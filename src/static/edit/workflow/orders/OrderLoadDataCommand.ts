import type { CustomerData } from '@edit/catalog/business/CustomerData';
import type { DealerData } from '@edit/catalog/business/DealerData';
import type { OrderCommonData } from '@edit/catalog/business/OrderCommonData';
import { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { assign } from '@edit/framework/records/assign';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import { runLoads } from '@edit/server/runLoads';
import { areaOf, peopleNow, takeBuyer, takeDealer } from '../people';

/** Loads the order that the editor works for, with the open plan's line in it, its dealer and its customer. */
export class OrderLoadDataCommand extends LoadDataCommand {
  constructor(private readonly orderID: string) {
    super({ revokable: false });
  }

  override get available(): boolean {
    return this.orderID !== '';
  }

  override processExecute(): void {
    const { cvnHost, erpHost, project, runMode } = this.config;
    const id = this.orderID;
    const platform = runMode === RunMode.CVN || project.planType === RunMode.CVN;
    if (platform) this.processLoad(`${cvnHost}mapi/index.php`, { id, app: 'orders', fnn: 'getone' });
    else this.processLoad(`${erpHost}api/orders/getone`, { id });
  }

  override async processResult(reply: Reply): Promise<void> {
    const raw = parseMap(this.payloadOf(reply));
    if (!raw) return;
    const { dealer, runMode } = this.config;
    if (runMode === RunMode.ERP && !dealer.loaded) await runLoads([new DealerListLoadDataCommand()]);
    this.take(new OrderData(raw));
  }

  /** Somebody has deleted it, or it is another store's: no plan can join it. */
  override processError(reply: Reply): void | Promise<void> {
    const { order } = this.config;
    if (order.orderID !== this.orderID || order.data?.id) return super.processError(reply);
    this.logics.project.resetOrder(false);
    CVAlert.show('提示', `${errorOf(reply)}，新的方案不属于任何订单！`);
  }

  private take(data: OrderData): void {
    const { dealer, order, project, runMode } = this.config;
    const line = data.goodsList.find(({ plan_id }) => plan_id !== '' && plan_id === project.data?.id);
    const rec = line ?? new OrderGoodsData({ goods_num: 1, remark: '' });
    const isOther = order.data?.id !== data.id;
    assign(order, { data, rec, recID: rec.rec_id, orderID: data.id });
    this.views.orderMain?.setData(data, isOther);
    // Prices depend on the kind of store, which the order doesn't tell.
    const { storeNumber = '', storeTypeID = '' } = dealer.listMap.get(data.service_id) ?? {};
    takeDealer({ ...dealerOf(data), ...(runMode === RunMode.ERP && { storeNumber, storeTypeID }) });
    if (data.common) takeBuyer(customerOf(data.common));
    data.people = peopleNow();
  }
}

function dealerOf(data: OrderData): Partial<DealerData> {
  const { dealerReciver: address } = data;
  return {
    storeID: data.service_id,
    storeName: data.service_store,
    sellerName: data.service_name,
    sellerTel: data.service_phone,
    discount: data.discount,
    provinceID: data.dealerProvinceID,
    cityID: data.dealerCityID,
    areaID: data.dealerAreaID,
    ...(address && { address: address.street, ...areaOf(address) }),
  };
}

function customerOf(common: OrderCommonData): Partial<CustomerData> {
  const { customerReciver: address } = common;
  return {
    label: common.customerName,
    provinceID: common.customerProvinceID,
    cityID: common.customerCityID,
    areaID: common.customerAreaID,
    ...(address && {
      communityName: address.communityName,
      projectAddress: address.street,
      tel: address.tel_phone,
      ...areaOf(address),
    }),
  };
}
