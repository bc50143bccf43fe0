import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import { HttpClient } from '@edit/server/http/HttpClient';
import type { ReplyData } from '@edit/server/http/request';
import type { PlanRecord } from './PlanRecord';

/** A customer as the server suggests them. */
export interface Suggestion {
  readonly id: string;
  readonly true_name: string;
}

/** Empty when the list can't be loaded: it only helps, and the form works without it. */
async function listOf<T>(answer: Promise<ReplyData>): Promise<readonly T[]> {
  try {
    const { data } = await answer;
    const found = parseMap(parseMap(data)?.datas)?.list;
    return Array.isArray(found) ? found : [];
  } catch {
    return [];
  }
}

/** The newest plans and folders of the user, who signs in again if the session has ended. */
export function loadFolders(): Promise<readonly PlanRecord[]> {
  const host = StorageUtil.local.getItem('erpHost') || flashvars.erpHost;
  const address = `${host.replace(/\/$/, '')}/api/userplan/list`;
  const fields = { type: 'simple', pageSize: 36, currentPage: 1, sorter: 'create_time_desc' };
  return listOf(HttpClient.post(address, fields, { 'Content-Type': 'application/json' }));
}

/** Customers whose name begins like this. */
export function suggestCustomers(name: string): Promise<readonly Suggestion[]> {
  const fields = { buyer_name: name, clerk_id: 'all', currentPage: 1, pageSize: 10, get_name: 1 };
  return listOf(PageHttpClient.post(`${flashvars.cvnHost}mapi/index.php?app=client&fnn=list`, fields));
}
