import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import { HttpClient } from '@edit/server/http/HttpClient';
import { codeOf } from '@edit/server/http/Reply';
import type { ReplyData } from '@edit/server/http/request';
import type { PlanRecord } from './PlanRecord';

/** The code of an answer that says no; others say that something is wrong with the server. */
const REFUSED = '400';

/** A customer as the server suggests them. */
export interface Suggestion {
  readonly id: string;
  readonly true_name: string;
}

/** Nothing when it can't be had: both lists only help, and the form works without them. */
async function listOf<T>(answer: Promise<ReplyData>): Promise<readonly T[]> {
  try {
    const { data } = await answer;
    const found = parseMap(parseMap(data)?.datas)?.list;
    return Array.isArray(found) ? found : [];
  } catch {
    return [];
  }
}

/** Folders are the store's, wherever the open plan is from. */
function addressOf(call: 'getone' | 'list'): string {
  const host = StorageUtil.local.getItem('erpHost') || flashvars.erpHost;
  return `${host.replace(/\/$/, '')}/api/userplan/${call}`;
}

/** The newest plans and folders of the user, who signs in again for them when the session has ended. */
export function loadFolders(): Promise<readonly PlanRecord[]> {
  const fields = { type: 'simple', pageSize: 36, currentPage: 1, sorter: 'create_time_desc' };
  return listOf(HttpClient.post(addressOf('list'), fields, { 'Content-Type': 'application/json' }));
}

/** Whether the server has a plan or a folder no more. Where it doesn't say, the save will hear it. */
export async function isDeleted({ id }: Pick<PlanRecord, 'id'>): Promise<boolean> {
  const { data } = await PageHttpClient.post(addressOf('getone'), { id }).catch(() => ({ data: null }));
  return codeOf(parseMap(data) ?? {}) === REFUSED;
}

/** Customers whose name begins like this. */
export function suggestCustomers(name: string): Promise<readonly Suggestion[]> {
  const fields = { buyer_name: name, clerk_id: 'all', currentPage: 1, pageSize: 10, get_name: 1 };
  return listOf(PageHttpClient.post(`${flashvars.cvnHost}mapi/index.php?app=client&fnn=list`, fields));
}
