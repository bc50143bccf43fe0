import { phone } from '@phone/platform/Phone';

/** Whether the user writes over what others have written since the form was opened. */
export async function mayReplace(others: readonly string[]): Promise<boolean> {
  if (!others.length) return true;
  const texts = others.map((text) => `“${text}”`).join('\n');
  return phone.ask({ title: '提示', content: `刚刚有人把同一内容修改为：\n${texts}\n是否用您填写的内容替换？` });
}
