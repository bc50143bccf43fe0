import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { withoutEmpty } from './OrderUpdateCommand';

/** Stores a customer, or what has changed of one. */
export class CustomerSaveCommand extends LoadDataCommand {
  constructor(private readonly customer: CustomerData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { areaID, cityID, edit_time: base_time, id, label, projectAddress, provinceID, tel } = this.customer;
    const { communityID, communityName, elementNumber, houseNumber, roomNumber } = this.customer;
    const isKnown = Boolean(id) && this.config.runMode === RunMode.CVN;
    const wish = {
      true_name: label,
      buyer_phone: tel,
      province_id: provinceID,
      city_id: cityID,
      area_id: areaID,
      project_address: projectAddress,
      ...withoutEmpty({
        community_id: communityID,
        community_name: communityName,
        house_number: houseNumber,
        element_number: elementNumber,
        room_number: roomNumber,
      }),
      ...(isKnown && { id, base_time }),
    };
    this.changeCall('client/create', wish, {}, isKnown ? 'client/update' : 'client/create');
  }

  override processResult({ datas }: Reply): void {
    const id = parseMap(datas)?.id ?? datas;
    const { label, tel } = this.customer;
    // Somebody else may have been chosen since.
    const isSame = label === this.vars.true_name && tel === this.vars.buyer_phone;
    if (isSame && id != null && typeof id !== 'object') this.customer.id = this.customer.customerID = String(id);
    this.config.customer.loaded = false;
    CVPrompt.show('顾客资料保存成功！');
    this.commandEnd();
  }

  override processFault(failure: unknown): void {
    CVPrompt.show(failure instanceof Error && failure.message ? failure.message : '客户保存失败！');
  }
}
