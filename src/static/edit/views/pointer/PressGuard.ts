/**
 * Lets every press end. When the system takes a touch away, the window loses the focus or the release happens where the
 * page can't see it, all listeners are told of a release beside the canvas.
 */
export class PressGuard {
  private static readonly lost = new WeakSet<Event>();

  private readonly presses = new Map<number, PointerEvent>();
  private readonly listening = new AbortController();

  constructor(canvas: HTMLCanvasElement) {
    const options = { capture: true, signal: this.listening.signal };
    canvas.addEventListener('pointerdown', (event) => this.presses.set(event.pointerId, event), options);
    window.addEventListener('pointerup', ({ pointerId }) => this.presses.delete(pointerId), options);
    window.addEventListener('pointercancel', ({ pointerId }) => this.release(pointerId), options);
    window.addEventListener('blur', ({ target }) => target === window && this.releaseAll(), options);
    document.addEventListener('visibilitychange', () => this.releaseAll(), options);
    window.addEventListener(
      'pointermove',
      ({ pointerId, pointerType, buttons }) => {
        if (pointerType === 'mouse' && !buttons) this.release(pointerId);
      },
      options,
    );
  }

  /** Whether a release was made up here: the user hasn't let go. */
  static isLost(event: Event): boolean {
    return PressGuard.lost.has(event);
  }

  stop(): void {
    this.listening.abort();
  }

  private releaseAll(): void {
    for (const id of this.presses.keys()) this.release(id);
  }

  private release(id: number): void {
    const press = this.presses.get(id);
    if (!press) return;
    const { pointerId, pointerType, isPrimary, button, clientX, clientY } = press;
    const place = { pointerId, pointerType, isPrimary, button, clientX, clientY };
    const event = new PointerEvent('pointerup', { ...place, bubbles: true });
    PressGuard.lost.add(event);
    document.dispatchEvent(event);
  }
}
