import { createPinia, setActivePinia } from 'pinia';
import { setPhone } from '@phone/platform/Phone';
import { TestPhone } from '@phone/platform/TestPhone';
import type { UploadWish } from '@phone/platform/Phone';

type Replies = Readonly<Record<string, unknown>>;

/** Fields of a request, whatever form they were sent in. */
export function fieldsOf({ body, fields }: { body?: string } & Partial<UploadWish>): Record<string, any> {
  if (fields) return { ...fields };
  return body?.startsWith('{')
    ? (JSON.parse(body) as Record<string, unknown>)
    : Object.fromEntries(new URLSearchParams(body));
}

/**
 * A phone of its own for each test, on the first of the given pages.
 * @param replies by a part of the address; a function gets the fields, and an address without a reply is a lost connection
 */
export function startPhone(replies: Replies = {}, stored: Readonly<Record<string, string>> = {}): TestPhone {
  const phone = new TestPhone((wish) => {
    const found = Object.entries(replies).find(([part]) => wish.url.includes(part));
    if (!found) return new Error(`offline: ${wish.url}`);
    return typeof found[1] === 'function' ? (found[1] as (fields: object) => unknown)(fieldsOf(wish)) : found[1];
  });
  setPhone(phone);
  setActivePinia(createPinia());
  for (const [key, text] of Object.entries(stored)) phone.storage.setItem(key, text);
  phone.pages.open('pages/home/home');
  return phone;
}
