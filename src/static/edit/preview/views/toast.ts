/** A short message; the kit that shows it is loaded by the first one. */
export async function toast(text: string): Promise<void> {
  const [{ showToast }] = await Promise.all([import('vant/es/toast'), import('vant/es/toast/style')]);
  showToast(text);
}
