import type { PersonFilling } from '@edit/catalog/business/PersonFilling';
import { phone } from '@phone/platform/Phone';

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
