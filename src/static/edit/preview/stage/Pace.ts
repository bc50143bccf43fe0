/** In milliseconds between two frames of a movement. */
const SMOOTH = 20;
const ROUGH = 30;
/** Longer pauses say nothing of the machine: nothing has moved. */
const PAUSE = 150;

/** Tells whether the machine is quick enough to draw moving pictures in full detail. */
export class Pace {
  private last = -Infinity;
  private wasDetailed = false;
  /** Until shown otherwise, a machine is slow. */
  private interval = 100;
  /** Has been tried, and stuttered. */
  private isWeak = false;

  /** @param now time of a frame that is about to be drawn */
  isQuick(now: number): boolean {
    const pause = now - this.last;
    this.last = now;
    if (pause < PAUSE) {
      this.interval += (pause - this.interval) * 0.25;
      if (this.wasDetailed && this.interval > ROUGH) this.isWeak = true;
    }
    return (this.wasDetailed = !this.isWeak && this.interval < SMOOTH);
  }
}
