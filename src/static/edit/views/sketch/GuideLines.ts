import { assign } from '@edit/framework/records/assign';
import type { GuideLook, Guides } from '@edit/framework/registries/SketchCanvas';
import type { PointLike } from '@edit/geometry/plane/Point';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { labelScale } from './LabelLayer';

/** Of dashes on the screen, in pixels. */
const DASH = 8;
const SIZE = 80;

/** What a tool draws over the design while it is used: lines, places and sizes that will come of it. */
export class GuideLines extends DWSprite implements Guides {
  private zoom = 1;
  private readonly labels: CTTextField[] = [];
  private used = 0;

  constructor() {
    super();
    this.eventMode = 'none';
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const label of this.labels) label.scale.set(labelScale(value));
  }

  trace(points: readonly PointLike[], look: GuideLook = {}): void {
    const { color = 0x1890ff, width = 2, dashed = false, closed = false, fill } = look;
    if (fill !== undefined) {
      GraphicsUtil.drawShape(this, true, points);
      this.fill({ color, alpha: fill });
    }
    if (dashed)
      points.forEach(
        (point, i) => i && GraphicsUtil.drawDash(this, points[i - 1]!, point, DASH * this.zoom, DASH * this.zoom),
      );
    else GraphicsUtil.drawShape(this, closed, points);
    this.stroke({ width: width * this.zoom, color });
  }

  /** @param radius in pixels */
  dot({ x, y }: PointLike, color = 0x1890ff, radius = 4): void {
    // The renderer gives a circle corners by its radius: measured in mm it would get many times as many as show.
    this.scaleTransform(this.zoom).translateTransform(x, y).circle(0, 0, radius).fill(color).resetTransform();
  }

  /** Writes a size or a place. */
  tell(text: string, { x, y }: PointLike, color = 0x1890ff): void {
    const label = (this.labels[this.used++] ??= this.addChild(new CTTextField()));
    assign(label, { size: SIZE, background: true, textColor: color, visible: true, text });
    label.scale.set(labelScale(this.zoom));
    label.position.set(x, y);
  }

  override clear(): this {
    for (const label of this.labels) label.visible = false;
    this.used = 0;
    return super.clear();
  }
}
