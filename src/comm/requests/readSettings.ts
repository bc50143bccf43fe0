import { readData } from '../tooler';
import { httpPost, isSuccess } from './plusHttp';

type Setting = 'design_customer_add' | 'design_customer_edit' | 'customer_edit' | 'customer_must';

/** Settings of the store's ERP server, as texts; a store may lack some. Null when they don't come. */
export async function readSettings<K extends Setting>(...names: K[]): Promise<{ readonly [N in K]?: string } | null> {
  const ask = () => httpPost(`${readData('erpHost') ?? ''}api/setting/listone`, { setname: names.join() });
  const reply = (await ask()) ?? (await ask()); // one lost call would hide what the store allows
  return reply && isSuccess(reply.data) ? (reply.data.datas ?? {}) : null;
}
