import type { DealerData } from '@edit/catalog/business/DealerData';
import { OrderReciverData } from '@edit/catalog/business/OrderReciverData';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';
import { areaLabel } from '@edit/server/business/areaLabel';
import { areaOf, takeDealer } from '../people';

/** Takes over the dealer and the delivery address from the stored record of a plan. */
export function takeStoredDealer(record: JsonMap): void {
  const { dealer, runMode } = DWConfig.instance;
  takeDealer(addressOf(record));
  if (runMode !== RunMode.ERP) return;
  if (dealer.loaded && !dealer.listMap.length) return ReferLogics.instance.dealer.clear();
  // All fields of an unknown store are emptied: those of the former one would be stored with the plan.
  const storeID = textOf(record.service_id);
  const { storeName = '', storeNumber = '', storeTypeID = '', discount = '1' } = dealer.listMap.get(storeID) ?? {};
  const [sellerName, sellerTel] = [textOf(record.service_name), textOf(record.service_phone)];
  takeDealer({ storeID, sellerName, sellerTel, storeName, storeNumber, storeTypeID, discount });
}

function addressOf(record: JsonMap): Partial<DealerData> {
  const { runMode, store } = DWConfig.instance;
  const provinceID = textOf(record.reciver_province_id_s);
  if (!provinceID && runMode === RunMode.CVN && store.data) {
    // Without an address it goes to the store itself, and not where the plan before this one went.
    const { address, areaID, areaInfo, cityID, provinceID } = store.data;
    return { provinceID, cityID, areaID, address, areaInfo, areaLabel: areaLabel(areaInfo) };
  }
  const raw = parseMap(record.reciver_info_s);
  const place = raw && new OrderReciverData(raw);
  const region = { provinceID, cityID: textOf(record.reciver_city_id_s), areaID: textOf(record.reciver_area_id_s) };
  return { ...region, ...(place && { address: place.street, ...areaOf(place) }) };
}

const textOf = (value: unknown): string => String(value ?? '');
