import { DealerData } from '@edit/catalog/business/DealerData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { parseMap } from '@edit/framework/records/VO';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { areaLabel } from './areaLabel';

/** What the chosen dealer takes over from the list. */
const TAKEN = [
  'storeID',
  'storeName',
  'storeNumber',
  'sellerName',
  'sellerTel',
  'showCCName',
  'provinceID',
  'cityID',
  'areaID',
  'areaInfo',
  'address',
  'discount',
  'areaLabel',
  'rate',
  'storeTypeID',
  'storeTypeName',
  'freight_name',
  'freight_phone',
  'logistics',
  'freight_id',
  'property1Name',
] as const;

/** A page of the dealers that plans can be made for. */
export class DealerListLoadDataCommand extends LoadDataCommand {
  /** @param first chooses the first dealer, if none was chosen */
  constructor(
    private readonly first = false,
    private readonly searchKey = '',
    private readonly brandID = '',
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { dealer, erpHost } = this.config;
    const { current: currentPage, pageSize } = dealer;
    const vars = { currentPage, pageSize, searkey: this.searchKey, brands_id: this.brandID };
    this.processLoad(`${erpHost}api/stores/searlist`, vars, { shared: true });
  }

  override processResult(reply: Reply): void {
    const payload = parseMap(this.payloadOf(reply));
    if (payload) this.show(payload.list, parseMap(payload.pagination) ?? {});
    this.commandEnd();
  }

  private show(raws: unknown, { total = 0, current = 0, totalpage = 0 }: Record<string, unknown>): void {
    const { dealer } = this.config;
    const list = DataUtil.resolveArr(null, raws as object[], DealerData) ?? [];
    for (const one of list) {
      one.areaLabel = areaLabel(one.areaInfo);
      if (!dealer.listMap.get(one.storeID)) dealer.listMap.set(one.storeID, one);
      if (one.property1_yName && dealer.data) dealer.data.property1_yName ||= one.property1_yName;
    }
    if (raws) dealer.loaded = true;
    dealer.list = list;
    dealer.count = Number(total);
    dealer.current = Number(current);
    dealer.total = Number(totalpage);
    const [chosen] = list;
    if (chosen && this.first && dealer.undecided) {
      dealer.data ??= new DealerData();
      assign(dealer.data, pick(chosen, ...TAKEN));
      this.logics.dealer.changeDealer(dealer.data);
    }
    if (!chosen && !dealer.searkey && !dealer.listMap.length)
      CVAlert.show('提示', '门店列表为空，请到后台【账户管理-门店管理】界面添加门店！');
    this.views.dealer?.setData(list);
  }

  /** The panel waits for the end, also when no answer has come. */
  override commandEnd(): void {
    if (!this.success) this.views.dealer?.setData(null);
    super.commandEnd();
  }
}
