import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import type { Fields } from '@edit/server/http/request';
import type { PlanRecord } from './PlanRecord';

/** A customer as the server suggests them. */
export interface Suggestion {
  readonly id: string;
  readonly true_name: string;
}

/** Nothing when it can't be had: both lists only help, and the form works without them. */
async function list(url: string, fields: Fields): Promise<readonly unknown[]> {
  try {
    const { data } = await PageHttpClient.post(url, fields);
    const found = parseMap(parseMap(data)?.datas)?.list;
    return Array.isArray(found) ? found : [];
  } catch {
    return [];
  }
}

/** The newest plans and folders of the user. */
export function loadFolders(): Promise<readonly PlanRecord[]> {
  const host = StorageUtil.local.getItem('erpHost') || flashvars.erpHost;
  const fields = { type: 'simple', pageSize: 36, currentPage: 1, sorter: 'create_time_desc' };
  return list(`${host.replace(/\/$/, '')}/api/userplan/list`, fields) as Promise<readonly PlanRecord[]>;
}

/** Customers whose name begins like this. */
export function suggestCustomers(name: string): Promise<readonly Suggestion[]> {
  const fields = { buyer_name: name, clerk_id: 'all', currentPage: 1, pageSize: 10, get_name: 1 };
  return list(`${flashvars.cvnHost}mapi/index.php?app=client&fnn=list`, fields) as Promise<readonly Suggestion[]>;
}
