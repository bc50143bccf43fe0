import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { isPayload, type Reply } from './Reply';
import { request, toForm } from './request';

/** Asks a store's server for the revision of its catalog: another one with each change. Null when it doesn't tell. */
export async function askRevision(host: string): Promise<string | null> {
  const key = StorageUtil.local.getItem('key') ?? flashvars.key ?? '';
  const { data } = await request(`${host}api/productsys/refreshTime`, {
    method: 'POST',
    body: toForm({ key }),
    seconds: 3,
  });
  return isPayload(data) ? String((data as Reply).datas) : null;
}
