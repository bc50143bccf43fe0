import { Sprite, Texture } from 'pixi.js';
import type { PartImageData } from '@edit/document/parts/PartImageData';
import { Logger } from '@edit/framework/messages/Logger';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { displayObject } from '../canvas/displayObject';

/** A photo or a mark on the sketch, about its own middle. */
export class PartImageView2D extends displayObject(Sprite) {
  data: PartImageData | null = null;

  /** @param source a picture, the address of one, or a drawing as SVG text */
  constructor(source: unknown) {
    super({ texture: source instanceof Texture ? source : Texture.EMPTY, anchor: 0.5, eventMode: 'static' });
    // A picture that can't be loaded stays empty.
    if (typeof source === 'string' && source)
      this.load(/^\s*</.test(source) ? drawingAddress(source) : source).catch(Logger.log);
  }

  /** Where its corners are on the sketch, clockwise. */
  get corners(): PointLike[] {
    const { position, rotation, scale } = this;
    const { bottom, left, right, top } = this.getLocalBounds();
    return [
      { x: left, y: top },
      { x: right, y: top },
      { x: right, y: bottom },
      { x: left, y: bottom },
    ].map(({ x, y }) => {
      const turned = Point2DUtil.rotate({ x: x * scale.x, y: y * scale.y }, rotation);
      return { x: position.x + turned.x, y: position.y + turned.y };
    });
  }

  private async load(address: string): Promise<void> {
    const texture = await TextureLoaderPool.loader?.(address);
    if (!texture || this.destroyed) return;
    this.texture = texture as Texture;
    // The handles around it have waited for its size.
    const { sketch } = ReferViews.instance;
    if (sketch?.imageTrans.target === this) sketch.imageTrans.select(this);
    sketch?.updateTexts();
  }
}

const drawingAddress = (svg: string): string => `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
