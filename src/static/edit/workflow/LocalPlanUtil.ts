import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';

const STORE = 'local';

interface Entry {
  /** The plan's `localId`. */
  readonly key: string;
  /** The plan file and what the list of plans shows of it, in Base64. */
  data: string;
}

/** Plans that are kept in this browser while there is no network. */
export class LocalPlanUtil extends NoInstance {
  /** Replaces what was kept of the plan before. Throws when the browser has no room for it. */
  static keep(plan: ProjectData): void {
    const key = (plan.localId ||= UUIDUtil.createUID());
    const data = Base64Util.encode(JSON.stringify(fileOf(plan), null, 2));
    const entries = readEntries();
    const known = entries.find((entry) => entry.key === key);
    if (known) known.data = data;
    else entries.push({ key, data });
    StorageUtil.local.setItem(STORE, JSON.stringify(entries));
  }
}

function fileOf(plan: ProjectData): JsonMap {
  const { customer, order } = DWConfig.instance;
  const buyer = order.placable ? customer.data : null;
  const options = plan.modules.flatMap((module) => module.orderOptions ?? []);
  return {
    ...plan.toJSONObject(),
    orderOptions: OrderOptionUtil.exportRaws(plan, options),
    thumbBytes: plan.thumbData,
    // Servers keep them beside the plan: the lines and discounts that the user has given.
    ...(plan.price && { priceSheets: sheetsOf(plan) }),
    label: plan.label,
    customername: plan.user || (buyer?.label ?? ''),
    customertel: plan.tel || (buyer?.tel ?? ''),
    localId: plan.localId,
  };
}

/** The customer's and the store's price sheet of a kept plan. */
export interface KeptSheets {
  readonly price?: JsonMap;
  readonly priceForStore?: JsonMap;
  readonly isOutdated?: boolean;
}

function sheetsOf({ price, priceForStore, priceOutdated: isOutdated }: ProjectData): KeptSheets {
  return { price: price?.toJSONObject(), priceForStore: priceForStore?.toJSONObject(), isOutdated };
}

/** What can't be read is moved aside: somebody's plans may still be in there. */
function readEntries(): Entry[] {
  const { local } = StorageUtil;
  const text = local.getItem(STORE);
  if (!text) return [];
  try {
    const entries: unknown = JSON.parse(text);
    if (Array.isArray(entries)) return entries.filter((entry) => entry !== null);
  } catch {
    // no JSON
  }
  local.setItem(`${STORE}_${Date.now()}`, text);
  return [];
}
