import { flag, num, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplatePositionData } from './TemplatePositionData';

/** Main bar of a sash side. */
export class TemplateSectionFanData extends record(TemplatePositionData, {
  /** With the track, the sash it belongs to. */
  split: num('split'),
  /** The bar moves when the sash opens in 3D; otherwise it stays with the leaf. */
  moveFollow: flag('moveFollow'),
}) {
  static override readonly interfaces: readonly string[] = ['IFan'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'split', 'track', 'moveFollow');
  }
}
