/** In milliseconds between two frames of a movement: below, there is time for more; above, it can be seen. */
const SMOOTH = 20;
const ROUGH = 30;
/** Longer pauses say nothing of the machine: nothing has moved. */
const PAUSE = 150;

/** Tells whether the machine is quick enough to draw moving pictures in full detail. */
export class Pace {
  private last = -Infinity;
  /** Until shown otherwise, a machine is slow. */
  private interval = 100;
  private isDetailed = false;
  /** Has been tried, and stuttered: to try again and again would flicker. */
  private isWeak = false;

  /** @param now time of a frame that is about to be drawn */
  isQuick(now: number): boolean {
    const pause = now - this.last;
    this.last = now;
    if (pause < PAUSE) this.interval += (pause - this.interval) * 0.25;
    if (this.isDetailed && this.interval > ROUGH) this.isWeak = true;
    return (this.isDetailed = !this.isWeak && (this.isDetailed || this.interval < SMOOTH));
  }
}
