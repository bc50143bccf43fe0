/** The one source of the time, in seconds since 1970; tests move it. */
export class Clock {
  shift = 0;

  now(): number {
    return Math.floor(Date.now() / 1000) + this.shift;
  }
}
