import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { Drag, type Press } from '../pointer/Drag';
import { labelScale } from '../sketch/LabelLayer';
import type { SideLabel } from '../texts/keepClear';
import { PartParentVew2D } from './PartParentVew2D';

/** A frame, with the label of its arc when it is bent along its width. */
export class PartFrameView2D extends PartParentVew2D<PartFrameData> implements SideLabel {
  layerText: CTTextField | null = null;

  get frame(): PartFrameData {
    return this.data!;
  }

  override update(): void {
    super.update();
    this.drawArcLabel();
    // A frame that the catalog no longer has can't be changed.
    const { scheme, product, bom } = this.frame;
    this.container.mouseChildren = [scheme, product, bom].every((entry) => entry && entry.ispublish !== 0);
  }

  override get inverseScale(): number {
    return super.inverseScale;
  }

  override set inverseScale(value: number) {
    super.inverseScale = value;
    this.layerText?.scale.set(labelScale(value));
  }

  private drawArcLabel(): void {
    const { arcInfo } = this.frame;
    if (this.layerText) this.layerText.visible = arcInfo !== null;
    if (!arcInfo) return;
    const label = (this.layerText ??= this.createLabel());
    const [height, length] = [arcInfo.chordHeight, arcInfo.chordLength].map((size) => MathUtil.float(size, 1));
    label.text = `⌒立面弧高=${height},弦长=${length}`;
    this.keepClear();
  }

  /** Where the user has put the label, or above the rulers that stand there. */
  keepClear(): void {
    const label = this.layerText;
    const { bounds, arcTextTop } = this.frame;
    if (!label || !bounds) return;
    label.position.set((bounds.left + bounds.right) / 2, bounds.top + arcTextTop);
    const box = this.arcBox;
    if (box) label.y += this.views.assist?.rulers.distanceToRoom(box, 'y', true) ?? 0;
  }

  /** What the label of its arc takes of the sketch. */
  get arcBox(): Rectangle | null {
    const label = this.layerText;
    if (!label?.visible) return null;
    const [width, height] = [label.width * label.scale.x, label.height * label.scale.y];
    return new Rectangle(label.x - width / 2, label.y - height / 2, width, height);
  }

  private createLabel(): CTTextField {
    const label = assign(new CTTextField(), {
      textColor: 0x212498,
      size: 70,
      mouseEnabled: true,
      doubleClickEnabled: true,
    });
    label.scale.set(labelScale(this.inverseScale));
    label.addEventListener('doubleclick', this.onShowSetting, this);
    label.addEventListener('pointerdown', this.onDrag, this);
    return this.others.addChild(label);
  }

  private onShowSetting(): void {
    const { elevationArc } = this.logics;
    elevationArc.displayView(true);
    elevationArc.initData(this.frame);
  }

  /** The label moves up and down. */
  private onDrag(press: Press): void {
    const label = this.layerText!;
    const { y } = label;
    Drag.start(press, {
      views: [label],
      way: (by) => ({ x: 0, y: MathUtil.clamp(y + by.y, 0, DesignConsts.SKETCH_H) - y }),
      drop: (way) => this.logics.elevationArc.moveLabel(this.frame, y + way.y - this.frame.bounds!.top),
    });
  }
}
