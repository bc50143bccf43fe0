import { readData } from '../tooler';
import { httpPost, isSuccess } from './plusHttp';

type Setting = 'design_customer_add' | 'design_customer_edit' | 'customer_edit' | 'customer_must';

/** Settings of the store's ERP server, as texts; some may be missing. Null when they can't be loaded. */
export async function readSettings<K extends Setting>(...names: K[]): Promise<{ readonly [N in K]?: string } | null> {
  const ask = () => httpPost(`${readData('erpHost') ?? ''}api/setting/listone`, { setname: names.join() });
  const reply = (await ask()) ?? (await ask()); // without an answer the user would lack rights
  return reply && isSuccess(reply.data) ? (reply.data.datas ?? {}) : null;
}
