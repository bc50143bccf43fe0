/** As our own prompts, in ms. */
const STAY = 2000;

/** A short message over the page. The text is shown as it is, never as markup. */
export async function notify(type: 'success' | 'info' | 'error', message: string): Promise<void> {
  const { ElMessage } = await import('./message');
  ElMessage({ type, message, duration: STAY, grouping: true });
}
