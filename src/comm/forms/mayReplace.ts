import { phone } from '@phone/platform/Phone';
import type { Fields } from '../requests/plusHttp';

/** Whether the user writes over what others have written since the form was opened. */
export async function mayReplace(others: readonly string[]): Promise<boolean> {
  if (!others.length) return true;
  const texts = others.map((text) => `“${text}”`).join('\n');
  return phone.ask({ title: '提示', content: `刚刚有人把同一内容修改为：\n${texts}\n是否用您填写的内容替换？` });
}

/**
 * Whether what was typed since a record was sent without an answer may be written into it.
 * @param now its texts, under the names that were sent
 * @param sent what the user has sent of it so far
 */
export function mayCorrect(now: Fields, sent: readonly Fields[], changes: Fields): Promise<boolean> {
  const names = Object.keys(changes).filter((name) => now[name] != null);
  const isOwn = (name: string): boolean =>
    [...sent, changes].some(({ [name]: text = '' }) => String(text) === String(now[name]));
  return mayReplace(names.filter((name) => !isOwn(name)).map((name) => String(now[name])));
}
