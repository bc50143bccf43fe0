/** Between two looks whether the server answers again, in ms. */
const PAUSE = 5000;

/**
 * Tells when the server can be reached again. Browsers say so before it is true, and say nothing when only the server was
 * away.
 */
export class Reconnection {
  private readonly listeners = new Set<() => void>();
  /** Whether the server couldn't be reached at the last look. */
  private isLost = false;
  /** Of the next look. */
  private timer = 0;
  private begun = 0;
  private latest = 0;

  constructor() {
    window.addEventListener('offline', () => this.note(++this.begun, false));
    window.addEventListener('online', () => this.doubt());
  }

  on(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /** A request got no answer. */
  doubt(): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(this.look);
  }

  private readonly look = async (): Promise<void> => {
    this.timer = 0;
    const number = ++this.begun;
    this.note(number, await isServerThere());
  };

  /** Looks may pass each other: what an earlier one finds afterwards no longer holds. */
  private note(number: number, isThere: boolean): void {
    if (number < this.latest) return;
    this.latest = number;
    const isBack = isThere && this.isLost;
    this.isLost = !isThere;
    if (!isThere) this.timer ||= window.setTimeout(this.look, PAUSE);
    if (isBack) for (const listener of this.listeners) listener();
  }
}

/** Asks for a script of the page: a network that wants people to sign in first has a page of its own for that. */
async function isServerThere(): Promise<boolean> {
  const script = document.querySelector<HTMLScriptElement>('script[type=module][src]');
  try {
    const answer = await fetch(script?.src ?? document.baseURI, { method: 'HEAD', cache: 'no-store' });
    return !script || !answer.ok || !answer.headers.get('content-type')?.includes('html');
  } catch {
    return false;
  }
}
