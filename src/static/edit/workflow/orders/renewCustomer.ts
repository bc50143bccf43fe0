import { CustomerData } from '@edit/catalog/business/CustomerData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { CustomerListLoadDataCommand } from '@edit/server/business/CustomerListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { tellReplaced } from './tellReplaced';

const TYPED = [
  ...(['label', 'tel', 'projectAddress'] as const),
  ...(['communityID', 'communityName', 'houseNumber', 'elementNumber', 'roomNumber'] as const),
] as const;
const REGION = ['provinceID', 'cityID', 'areaID', 'areaInfo', 'areaLabel'] as const;

/**
 * What was typed over a stored customer, by their `raw`, which is another one after an answer. Without one the text may
 * have arrived, and counts also where it was taken back.
 */
const unanswered = new WeakMap<object, Partial<CustomerData>>();

/**
 * Takes over what others have changed of a stored customer since they were chosen, but for what was typed here: so nothing
 * else is written over when they are stored again. One who came with a plan or an order may have another address there:
 * they are stored as they are shown, and the user reads what that takes the place of.
 * @returns whether the server has answered
 */
export async function renewCustomer(customer: CustomerData): Promise<boolean> {
  const { id } = customer;
  if (!id) return true;
  const load = new CustomerListLoadDataCommand();
  await runLoads([load]);
  if (!load.success) return false;
  const now = DWConfig.instance.customer.list.find((one) => one.id === id);
  if (!now) return true; // the server says what can still be done
  const known = new CustomerData(customer.raw);
  if (known.id === id) {
    const sent = unanswered.get(customer.raw as object) ?? {};
    const isTyped = (key: keyof CustomerData): boolean => customer[key] !== known[key] || key in sent;
    const typed = pick(customer, ...TYPED.filter(isTyped));
    tellReplaced('顾客', [known, sent], typed, now);
    unanswered.set(now.raw as object, { ...sent, ...typed });
    assign(customer, pick(now, ...TYPED.filter((key) => !isTyped(key)), ...(isTyped('areaID') ? [] : REGION)));
  } else tellReplaced('顾客', [], pick(customer, ...TYPED.filter((key) => now[key])), now);
  assign(customer, { raw: now.raw, edit_time: now.edit_time });
  return true;
}
