import { type Application, type Container, Matrix, RenderTexture, type WebGLRenderer } from 'pixi.js';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { CTLabel } from './CTLabel';
import { readPixels } from './readPixels';

/** Pixels in one of the picture, on dense screens. */
const DENSEST = 2;

/**
 * A picture of an object, see `BitmapUtil`. What isn't drawn stays transparent. It shows the object as it is now; only
 * what the graphics card and the encoder have to do takes until later.
 */
export async function takePicture(
  object: Container,
  width: number,
  height: number,
  transform: Matrix | null = null,
): Promise<string> {
  const renderer = (DWConfig.instance.main as Application).renderer as WebGLRenderer;
  const resolution = Math.min(window.devicePixelRatio, DENSEST);
  const target = RenderTexture.create({ width, height, resolution, antialias: true });
  try {
    CTLabel.drawFor(object, resolution * (transform ? Math.hypot(transform.a, transform.b) : 1), () =>
      renderer.render({ container: object, target, transform: transform ?? new Matrix(), clearColor: [0, 0, 0, 0] }),
    );
    return await encode(await readPixels(renderer, target));
  } finally {
    target.destroy(true);
  }
}

/** As a data address. Browsers encode beside the page's own work when nobody waits for it. */
async function encode(image: ImageData): Promise<string> {
  const canvas = document.createElement('canvas');
  canvas.width = image.width;
  canvas.height = image.height;
  canvas.getContext('2d', { willReadFrequently: true })!.putImageData(image, 0, 0);
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  if (!file) throw new Error(`No picture of ${image.width} x ${image.height} pixels`);
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(file);
  });
}
