import { assign } from '@edit/framework/records/assign';

const QUARTER = Math.PI / 2;

/** The photo of the site under the 3D model. It is kept while the view is closed. */
export class PhotoLayer {
  private picture: ImageBitmap | null = null;
  private canvas: HTMLCanvasElement | null = null;
  /** Quarter turns, 0 to 3. */
  private state = 0;

  get isEmpty(): boolean {
    return !this.picture;
  }

  /** Draws on a canvas from now on; on none while the view is closed. */
  show(canvas: HTMLCanvasElement | null, size?: { width: number; height: number }): void {
    this.canvas = canvas && assign(canvas, size ?? {});
    this.draw();
  }

  /** @returns false when the file is no picture; the photo before is gone then, too */
  async load(file: Blob): Promise<boolean> {
    this.clear();
    try {
      this.picture = await createImageBitmap(file);
    } catch {
      return false; // the caller tells the user
    }
    this.draw();
    return true;
  }

  turn(): void {
    if (!this.picture) return;
    this.state = (this.state + 1) % 4;
    this.draw();
  }

  clear(): void {
    this.picture?.close();
    this.picture = null;
    this.state = 0;
    this.draw();
  }

  private draw(): void {
    if (!this.canvas) return;
    const { height, width } = this.canvas;
    const context = this.canvas.getContext('2d')!;
    context.resetTransform();
    context.clearRect(0, 0, width, height);
    if (!this.picture) return;
    const { height: h, width: w } = this.picture;
    const scale = Math.min(width / w, height / h);
    context.translate(width / 2, height / 2);
    context.rotate(this.state * QUARTER);
    context.drawImage(this.picture, (-w * scale) / 2, (-h * scale) / 2, w * scale, h * scale);
  }

  /** The photo with the model in it, at the size of the model's picture. */
  compose(model: HTMLCanvasElement): HTMLCanvasElement {
    const { height, width } = model;
    const whole = assign(document.createElement('canvas'), { width, height });
    const context = whole.getContext('2d')!;
    if (this.canvas) context.drawImage(this.canvas, 0, 0, width, height);
    context.drawImage(model, 0, 0);
    return whole;
  }
}
