interface Tween {
  /** In milliseconds. */
  readonly duration: number;
  /** @param share from 0 to 1, evenly over the time */
  readonly update: (share: number) => void;
  readonly complete: () => void;
  start?: number;
}

/** Changes over time, which `update` moves on with each frame. */
export class Tweens {
  private running: Tween[] = [];

  get isRunning(): boolean {
    return this.running.length > 0;
  }

  add(duration: number, update: Tween['update'], complete: Tween['complete']): void {
    this.running.push({ duration, update, complete });
  }

  /** @param now in milliseconds, of any clock; a change starts with the first call after it was added */
  update(now: number): void {
    const ended: Tween[] = [];
    for (const tween of this.running) {
      tween.start ??= now;
      const share = tween.duration > 0 ? Math.min((now - tween.start) / tween.duration, 1) : 1;
      tween.update(share);
      if (share === 1) ended.push(tween);
    }
    this.running = this.running.filter((tween) => !ended.includes(tween));
    for (const { complete } of ended) complete();
  }

  /** Leaves everything where it is, and tells nobody. */
  stop(): void {
    this.running = [];
  }
}
