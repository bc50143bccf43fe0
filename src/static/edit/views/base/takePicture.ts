import { type Application, type Container, Matrix, RenderTexture, unpremultiplyAlpha } from 'pixi.js';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { CTLabel } from './CTLabel';

/** Pixels in one of the picture, on dense screens. */
const DENSEST = 2;

/** A picture of an object, see `BitmapUtil`. What isn't drawn stays transparent. */
export function takePicture(object: Container, width: number, height: number, transform: Matrix | null = null): string {
  const { renderer } = DWConfig.instance.main as Application;
  const resolution = Math.min(window.devicePixelRatio, DENSEST);
  const target = RenderTexture.create({ width, height, resolution, antialias: true });
  try {
    CTLabel.drawFor(object, resolution * (transform ? Math.hypot(transform.a, transform.b) : 1), () =>
      renderer.render({ container: object, target, transform: transform ?? new Matrix(), clearColor: [0, 0, 0, 0] }),
    );
    const { pixels, width: w, height: h } = renderer.extract.pixels(target);
    unpremultiplyAlpha(pixels); // else half-transparent colours come out too dark
    const canvas = Object.assign(document.createElement('canvas'), { width: w, height: h });
    canvas.getContext('2d')!.putImageData(new ImageData(new Uint8ClampedArray(pixels), w, h), 0, 0);
    return canvas.toDataURL('image/png');
  } finally {
    target.destroy(true);
  }
}
