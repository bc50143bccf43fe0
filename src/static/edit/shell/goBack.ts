import type { Router } from 'vue-router';

/** Goes to the page before. A page that was opened by its address has none. */
export function goBack(router: Router): void {
  const { back } = (window.history.state ?? {}) as { back?: string | null };
  if (back) router.back();
  else void router.replace('/welcomePage');
}
