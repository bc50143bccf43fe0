import { num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateAreaData } from './TemplateAreaData';

/** What closes a sash; its parent is the sash's template. */
export class TemplateFillData extends record(TemplateAreaData, {
  /** With the track, the sash it belongs to. */
  split: num('split'),
  track: num('track'),
  /** Formulas added to width and height in the cut list. */
  offsetW: text('offsetW'),
  offsetH: text('offsetH'),
}) {
  static override readonly interfaces: readonly string[] = ['IPartChildTemplate', 'IFan'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'split', 'track', 'offsetW', 'offsetH');
  }
}
