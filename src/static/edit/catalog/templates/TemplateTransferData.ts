import { num, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateAreaVesselData } from './TemplateAreaVesselData';

/** A transfer frame, as one leaf uses it on one track. */
export class TemplateTransferData extends record(TemplateAreaVesselData, { track: num('track', 1) }) {
  static override readonly interfaces: readonly string[] = ['IPartChildTemplate'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'track');
  }
}
