import { H5Shape } from '../canvas/H5Shape';
import { H5Sprite } from '../canvas/H5Sprite';

/** The squared ground of the sketch, in two widths. */
export class Grid extends H5Sprite {
  static lineWidth = 2;

  private readonly fine = new H5Shape();
  private readonly coarse = new H5Shape();

  constructor(width = 400, height = 300) {
    super();
    this.alpha = 0.4;
    this.mouseEnabled = true;
    this.addChild(this.fine, this.coarse);
    this.setSize(width, height);
  }

  /**
   * Replaces Pixi's own sizing, which would stretch the squares by scaling. A single number gives
   * a square ground.
   */
  override setSize(size: number | { width: number; height?: number }, height?: number): void {
    if (typeof size === 'number') this.drawGrid(size, height ?? size);
    else this.drawGrid(size.width, size.height ?? size.width);
  }

  drawGrid(width = 100, height = 100): void {
    drawLines(this.fine, 100, width, height);
    this.fine.hairline(0x999999, 0.2);
    drawLines(this.coarse, 500, width, height);
    this.coarse.hairline(0x888888, 0.4);
  }
}

function drawLines(layer: H5Shape, step: number, width: number, height: number): void {
  layer.clear();
  // Lines start at 0 and include the far edge only on a full step: 300 by 100 ends at 300, 250 at
  // 200.
  for (let y = 0; y <= height; y += step) layer.moveTo(0, y).lineTo(width, y);
  for (let x = 0; x <= width; x += step) layer.moveTo(x, 0).lineTo(x, height);
}
