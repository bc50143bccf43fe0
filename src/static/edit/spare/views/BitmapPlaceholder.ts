/** Takes the place of a picture where none is drawn. */
export class BitmapPlaceholder {
  readonly width = 0;
  readonly height = 0;

  constructor(_width?: number, _height?: number, _transparent?: boolean, _fillColor?: number) {}

  draw(): void {}

  downloadImg(): void {}
}
