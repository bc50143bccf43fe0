import type { FederatedPointerEvent } from 'pixi.js';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { CanvasInput } from '../base/CanvasInput';
import { CTTextField } from '../base/CTTextField';
import { H5MouseEvent } from '../base/H5MouseEvent';
import { labelScale } from '../base/LabelLayer';
import { PartParentVew2D } from './PartParentVew2D';

/** A frame, with the label of its arc when it is bent along its width. */
export class PartFrameView2D extends PartParentVew2D {
  override readonly discriminator: readonly string[] = ['IInverseScale'];
  layerText: CTTextField | null = null;
  private zoom = 1;

  get frame(): PartFrameData {
    return this.data as PartFrameData;
  }

  override update(): void {
    super.update();
    this.drawArcLabel();
    // What the catalog no longer has can't be changed.
    const { scheme, product, bom } = this.frame;
    this.container.mouseChildren = [scheme, product, bom].every((entry) => entry && entry.ispublish !== 0);
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    this.layerText?.scale.set(labelScale(value));
  }

  private drawArcLabel(): void {
    const { arcInfo, bounds, arcTextTop } = this.frame;
    if (this.layerText) this.layerText.visible = arcInfo !== null;
    if (!arcInfo || !bounds) return;
    const label = (this.layerText ??= this.createLabel());
    const [height, length] = [arcInfo.chordHeight, arcInfo.chordLength].map((size) => MathUtil.float(size, 1));
    label.text = `⌒立面弧高=${height},弦长=${length}`;
    label.position.set((bounds.left + bounds.right) / 2, bounds.top + arcTextTop);
  }

  private createLabel(): CTTextField {
    const label = new CTTextField();
    Object.assign(label, { textColor: 0x212498, size: 70, mouseEnabled: true, doubleClickEnabled: true });
    label.scale.set(labelScale(this.zoom));
    label.addEventListener('doubleclick', this.onShowSetting, this);
    label.addEventListener('pointerdown', this.onDrag, this);
    return this.others.addChild(label);
  }

  private onShowSetting(): void {
    const { elevationArc } = this.logics as CanvasInput;
    elevationArc.displayView?.(true);
    elevationArc.initData?.(this.frame);
  }

  /** The label moves up and down, until it is released anywhere. */
  private onDrag(event: FederatedPointerEvent): void {
    event.stopPropagation();
    const label = this.layerText!;
    label.startDrag(event, false, { x: label.x, y: 0, width: 0, height: DesignConsts.SKETCH_H });
    window.addEventListener(H5MouseEvent.h5MouseUp, () => this.onStop(), { once: true });
  }

  private onStop(): void {
    this.layerText!.stopDrag();
    this.logics.elevationArc.moveLabel(this.frame, this.layerText!.y - this.frame.bounds!.top);
  }
}
