import { canReach } from './canReach';

/** Between two looks whether the server answers again, in ms. */
const PAUSE = 5000;

/**
 * Tells when the server can be reached again. Browsers say so before it is true, and say nothing when only the server was
 * away.
 */
export class Reconnection {
  private readonly listeners = new Set<() => void>();
  /** Nothing has come back since it was last told. */
  private isLost = false;
  private timer = 0;

  constructor() {
    const look = (): void => {
      this.isLost = true;
      this.doubt();
    };
    for (const event of ['offline', 'online']) window.addEventListener(event, look);
  }

  on(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /** A request got no answer. */
  doubt(): void {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => void this.look());
  }

  private async look(): Promise<void> {
    const isThere = await canReach(document.baseURI);
    const isBack = isThere && this.isLost;
    this.isLost = !isThere;
    clearTimeout(this.timer);
    if (!isThere) this.timer = window.setTimeout(() => void this.look(), PAUSE);
    if (isBack) for (const listener of this.listeners) listener();
  }
}
