import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Container, Matrix } from 'pixi.js';

type Camera = (object: Container, width: number, height: number, transform: Matrix | null) => Promise<string>;

/**
 * Takes pictures of what is drawn, as PNG data addresses. They show it as it was when they were asked for. Without a
 * screen they are empty.
 */
export class BitmapUtil extends NoInstance {
  /** Set together with the canvas. */
  static camera: Camera | null = null;

  /**
   * @param width of the picture, by default the object's own; as the height
   * @param transform from the object's coordinates to the picture's pixels
   */
  static draw(
    object: Container,
    width = 0,
    height = 0,
    _colorTransform: unknown = null,
    _blendMode: unknown = null,
    _clipRect: unknown = null,
    transform: Matrix | null = null,
  ): Promise<string> {
    return BitmapUtil.createThumb(
      object,
      width > 0 ? width : object.width,
      height > 0 ? height : object.height,
      transform,
    );
  }

  static async createThumb(
    object: Container,
    width: number,
    height: number,
    transform: Matrix | null = null,
  ): Promise<string> {
    return BitmapUtil.camera?.(object, width, height, transform) ?? '';
  }

  /** A plain rectangle. */
  static getBase64Image(width: number, height: number, color = 0xffffff): string {
    const canvas = globalThis.document?.createElement('canvas');
    const context = canvas?.getContext('2d');
    if (!canvas || !context) return '';
    canvas.width = width;
    canvas.height = height;
    context.fillStyle = `#${color.toString(16).padStart(6, '0')}`;
    context.fillRect(0, 0, width, height);
    return canvas.toDataURL('image/png');
  }

  static generateTransparentChannel(): void {}

  static deBitmapData(): void {}

  static bitmapData2(): void {}
}
