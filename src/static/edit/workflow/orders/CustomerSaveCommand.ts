import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { changedSince } from '@edit/server/http/isMeantAgain';
import type { Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { withoutEmpty } from './OrderUpdateCommand';

/** Stores a customer, or what has changed of one. */
export class CustomerSaveCommand extends LoadDataCommand {
  private wish: Fields = {};

  constructor(private readonly customer: CustomerData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { areaID, cityID, edit_time: base_time, id, label, projectAddress, provinceID, tel } = this.customer;
    const { communityID, communityName, elementNumber, houseNumber, roomNumber } = this.customer;
    const isKnown = Boolean(id) && this.config.runMode === RunMode.CVN;
    this.wish = {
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
    const platformCall = isKnown ? 'client/update' : 'client/create';
    const { fields: first, isOutdated } = this.change ?? {};
    // What was typed since the first press follows; others may have corrected the rest.
    const wish = isKnown && first && isOutdated ? { ...changedSince(first, this.wish), id } : this.wish;
    this.changeCall('client/create', wish, { about: this.customer }, platformCall);
  }

  /** The next customer may have been typed over the last one. */
  protected override isRepeat(sent: Fields, wish: Fields): boolean {
    return sent.true_name === wish.true_name || sent.buyer_phone === wish.buyer_phone;
  }

  override processResult({ datas }: Reply): void {
    const id = parseMap(datas)?.id ?? datas;
    const { label, tel } = this.customer;
    // Somebody else may have been chosen since.
    const isSame = label === this.wish.true_name && tel === this.wish.buyer_phone;
    if (isSame && id != null && typeof id !== 'object') this.customer.id = this.customer.customerID = String(id);
    // The answer is about what was sent when the last one got lost.
    if (isSame && this.change?.isOutdated) return this.processExecute();
    if (isSame) this.customer.raw = this.customer.toJSONObject(); // what is typed from now on is new
    this.config.customer.loaded = false;
    CVPrompt.show('顾客资料保存成功！');
    this.commandEnd();
  }

  override processFault(failure: unknown): void {
    CVPrompt.show(failure instanceof Error && failure.message ? failure.message : '客户保存失败！');
  }
}
