import { record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateMetalFrameData } from './TemplateMetalFrameData';

/** A hardware item or pack of a sash. Its number is the id of its catalog record. */
export class TemplateMetalFanData extends record(TemplateMetalFrameData, {
  split: text('split'),
  track: text('track'),
}) {
  static override readonly interfaces: readonly string[] = ['IFan'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'split', 'track');
  }
}
