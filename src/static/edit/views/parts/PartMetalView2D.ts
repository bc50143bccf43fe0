import { Sprite } from 'pixi.js';
import { MetalOrient } from '@edit/codes/MetalOrient';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { UNSEEN } from '../leaves/PartLeafView2D';
import { metalPicture } from './catalogPictures';
import { PartView2D } from './PartView2D';

/** Hardware on the inside of a sash, as its picture. */
export class PartMetalView2D extends PartView2D<PartMetalFrameData> {
  readonly bitmap = new Sprite({ visible: false });

  constructor(part: PartMetalFrameData | null = null) {
    super(part);
    this.mouseChildren = false;
    this.addChildAt(this.bitmap, 0);
  }

  get metal(): PartMetalFrameData {
    return this.data!;
  }

  override update(): void {
    const { metal, bitmap, shape, selected } = this;
    const profile = metal.profile;
    const center = (metal as PartMetalFanData).center;
    const texture = metalPicture(profile);
    bitmap.visible = Boolean(metal.visible && profile && center && texture && metal.orient === MetalOrient.IN);
    if (!bitmap.visible) return this.partClear();

    const { length, height, centerX, centerY } = profile!;
    bitmap.texture = texture!;
    bitmap.anchor.set(centerX, centerY); // it lies on the anchor point, and turns about it
    bitmap.position.copyFrom(center!);
    bitmap.rotation = MathUtil.angleToRadian(metal.rotation);
    bitmap.setSize(length, height);
    bitmap.updateLocalTransform();
    const corners = [
      [0, 0],
      [1, 0],
      [1, 1],
      [0, 1],
    ].map(([x, y]) =>
      bitmap.localTransform.apply({ x: (x! - centerX) * texture!.width, y: (y! - centerY) * texture!.height }),
    );
    if (selected) {
      const box = ShapeUtil.calcRect(corners);
      this.clear();
      shape.redraw(corners, [], () => shape.rect(box.x, box.y, box.width, box.height).hairline(this.borderColor));
    } else {
      shape.clear();
      this.redrawOutline(corners, [], () => this.fill({ color: 0xff9900, alpha: UNSEEN }));
    }
  }
}
