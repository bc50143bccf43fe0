import { flag, record } from '@edit/framework/records/record';
import { RulerData } from './RulerData';
import { RulerUtil } from './RulerUtil';

/** Ruler of a piece of hardware; its type says above what the height is measured: 0 the sill, 1 the ground. */
export class MetalRulerData extends record(RulerData, {
  /** The user has switched this ruler on or off. */
  visibleChanged: flag('visibleChanged'),
}) {
  /** Until the user decides, the editor's setting does. */
  override get visible(): boolean {
    return this.visibleChanged ? super.visible : RulerUtil.getDefaultMetalRulerSetting(this.type);
  }

  override set visible(value: boolean) {
    super.visible = value;
  }
}
