import { CustomerData } from '@edit/catalog/business/CustomerData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { areaLabel } from './areaLabel';

/** The store's customers. */
export class CustomerListLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processCall('client/list', {});
  }

  override processResult(reply: Reply): void {
    const raws = parseMap(this.payloadOf(reply))?.list;
    if (raws) {
      const { customer } = this.config;
      customer.list = DataUtil.resolveArr(null, raws as object[], CustomerData) ?? [];
      for (const one of customer.list) {
        one.customerID = one.id;
        one.areaLabel = areaLabel(one.areaInfo);
      }
      this.views.customer?.setData(customer.list);
      customer.loaded = true;
    }
    this.commandEnd();
  }

  /** The panel waits for the end, also when no answer has come. */
  override commandEnd(): void {
    if (!this.success) this.views.customer?.setData(null);
    super.commandEnd();
  }

  override processFault(failure: unknown): void {
    CVPrompt.show(failure instanceof Error && failure.message ? failure.message : '客户列表加载失败！');
  }
}
