import { Matrix, type Texture } from 'pixi.js';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import type { Surface } from '../canvas/Surface';

const OPACITY = 0.8;

/** Shows a picture inside an outline, stretched over its bounds. */
export function drawPicture(surface: Surface, texture: Texture, points: readonly PointLike[]): void {
  const { left, top, width, height } = ShapeUtil.calcRect([...points]);
  // From middle to middle of the outer pixels: beyond them the picture begins anew at its other side.
  const [a, d] = [width / (texture.width - 1), height / (texture.height - 1)];
  const matrix = new Matrix(a, 0, 0, d, left - a / 2, top - d / 2);
  GraphicsUtil.drawShape(surface, true, points);
  surface.fill({ texture, matrix, textureSpace: 'global', color: 0xffffff, alpha: OPACITY });
}
