import { BaseLabel } from '@edit/codes/BaseLabel';
import { num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateEdgeVesselData } from './TemplateEdgeVesselData';

/** A mullion. */
export class TemplateStickData extends record(TemplateEdgeVesselData, {
  /** A "free" mullion gets one section for each of its edges. */
  shape: text('shape'),
  /** Base lines that the pieces of a frame bar left and right of the mullion's end are cut at when it breaks the bar. */
  wiringL: text('wiringL', BaseLabel.XQS),
  wiringR: text('wiringR', BaseLabel.XQS),
  plateID: text('plateID'),
  /** Mullions with a lower edit time count as outdated. */
  editTime: num('editTime', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'plateID', 'editTime');
  }
}
