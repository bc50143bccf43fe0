import { PersonFilling } from '@edit/catalog/business/PersonFilling';
import { pick } from '@edit/framework/records/pick';
import { phone } from '@phone/platform/Phone';
import type { FormEdits } from './FormEdits';

/** False when the user has overlooked that telephone or address are still another customer's. */
export async function confirmPerson<K extends string>(
  filling: PersonFilling<K>,
  texts: Readonly<Record<K, string>>,
): Promise<boolean> {
  const question = filling.questionOf(texts);
  if (!question) return true;
  const isMeant = await phone.ask({ title: '提示', content: question });
  if (isMeant) filling.agree(question);
  return isMeant;
}

/** Asks the same in the form of a record. Its region is no text there. */
export function askPerson<K extends string, T extends Record<K, string>>(
  edits: FormEdits<T>,
  name: K,
  tel: K,
  address: K,
): (fields: T) => Promise<boolean> {
  const filling = new PersonFilling<K>({ name, tel, region: address, address });
  return (fields) => {
    filling.begin(pick(edits.found, name, tel, address), true);
    return confirmPerson(filling, pick(fields, name, tel, address));
  };
}
