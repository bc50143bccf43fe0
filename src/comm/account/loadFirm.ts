import { useStore } from '@phone/store';
import { buildConfig } from '../buildConfig';
import { errorOf, httpPost, isSuccess } from '../requests/plusHttp';
import { readData, toast } from '../tooler';

/** Learns whom to ask at the firm, and gives the address of its logo. */
export async function loadFirm(): Promise<string> {
  const url = `${readData('erpHost') || buildConfig.erp_url}api/index/setimg`;
  const reply = await httpPost(url, { store_id: buildConfig.ditid || '125', client: '3dsysapp' });
  if (!reply) return '';
  if (!isSuccess(reply.data)) {
    toast(errorOf(reply.data));
    return '';
  }
  const { dit_logo, app_customer, app_customerPhone } = reply.data.datas ?? {};
  if (app_customer && app_customerPhone)
    useStore().setStatus({ type: 'storeCustomInfo', value: { app_customer, app_customerPhone } });
  return dit_logo ?? '';
}
