/** Runs a change over some time, fast at first and ever slower. */
export class Tween {
  private frame = 0;

  /**
   * @param apply takes how far the change has come, from 0 to 1
   * @param duration in ms
   */
  constructor(
    private readonly apply: (progress: number) => void,
    duration: number,
  ) {
    const start = performance.now();
    const step = (now: number): void => {
      const left = 1 - Math.min(Math.max((now - start) / duration, 0), 1);
      this.frame = left ? requestAnimationFrame(step) : 0;
      this.apply(1 - left ** 3);
    };
    this.frame = requestAnimationFrame(step);
  }

  /** Leaves everything where it is. */
  stop(): void {
    cancelAnimationFrame(this.frame);
    this.frame = 0;
  }
}
