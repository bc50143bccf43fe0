const STEP = 10;

/** Moves the page on, bit by bit, until the stage has left it. */
export function scrollDown(): void {
  const root = document.documentElement;
  const timer = setInterval(() => {
    const before = root.scrollTop;
    root.scrollTop += STEP;
    // A short page ends before that.
    if (root.scrollTop > window.innerWidth || root.scrollTop === before) clearInterval(timer);
  }, 10);
}
