/** In ms: what a page may be busy with at a time, before its user notices. */
const SLICE = 30;

/** Parts long work into slices; between them, the page answers its user. */
export class Slices {
  private start = performance.now();

  /** To be awaited after each small step. Only the end of a slice takes a rest. */
  async next(): Promise<void> {
    if (performance.now() - this.start < SLICE) return;
    await new Promise((resolve) => setTimeout(resolve));
    this.start = performance.now();
  }
}
