/** A short message over the page. The text is shown as it is, never as markup. */
export async function notify(type: 'success' | 'info' | 'error', message: string): Promise<void> {
  const { ElMessage } = await import('./message');
  ElMessage({ type, message, grouping: true });
}
