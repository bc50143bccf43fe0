import type { JsonMap } from '@edit/framework/records/VO';
import type { ProjectData } from './ProjectData';

/** The customer's and the store's price sheet of a kept plan. */
export interface KeptSheets {
  readonly price?: JsonMap;
  readonly priceForStore?: JsonMap;
  readonly isOutdated?: boolean;
}

export function sheetsOf({ price, priceForStore, priceOutdated: isOutdated }: ProjectData): KeptSheets {
  return { price: price?.agreed ?? price?.toJSONObject(), priceForStore: priceForStore?.toJSONObject(), isOutdated };
}
