let asked: Promise<boolean> | null = null;

/** Whether the server has a newer build than this page belongs to: then what the page hasn't fetched yet may be gone. */
export function isReplaced(): Promise<boolean> {
  asked ??= compare().then((isNewer) => {
    if (!isNewer) asked = null; // there was no network, or not yet a newer one
    return isNewer;
  });
  return asked;
}

async function compare(): Promise<boolean> {
  const script = globalThis.document?.querySelector('script[type=module][src]')?.getAttribute('src');
  if (!script) return false;
  try {
    const answer = await fetch(window.location.pathname, { cache: 'no-store' });
    const page = await answer.text();
    // One without scripts like ours is that of a network which wants people to sign in first.
    return answer.ok && page.includes('type="module"') && !page.includes(script);
  } catch {
    return false;
  }
}

/** Tells of a newer build whenever something can't be had because of it. */
export function onReplaced(tell: () => void | Promise<void>): void {
  let isTelling = false;
  window.addEventListener('vite:preloadError', async () => {
    if (!(await isReplaced()) || isTelling) return;
    isTelling = true;
    await tell();
    isTelling = false;
  });
}
