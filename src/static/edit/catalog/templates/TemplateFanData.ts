import { num, record, text, toggle } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateAreaVesselData } from './TemplateAreaVesselData';

/** A sash of a leaf. */
export class TemplateFanData extends record(TemplateAreaVesselData, {
  /** Place within the track, from 1. */
  split: text('split'),
  track: text('track'),
  fanID: text('fanID'),
  /** A FanType. */
  type: num('type', 0),
  /** That of the leaf. */
  shape: text('shape', 'square'),
  /** A FanOpenMode, as seen from the front. */
  openMode: num('openMode', 0),
  /** The same for the plan view. */
  planformMode: num('planformMode', 0),
  actionMode: num('actionMode', 0),
  price: num('price', 0),
  /** Glass the sash takes, in mm. */
  maxThickness: num('maxThickness'),
  minThickness: num('minThickness'),
  /** The glass follows from the area of the fill. */
  autofitGlass: toggle('autofitGlass'),
}) {
  static override readonly interfaces: readonly string[] = ['IPartChildTemplate', 'IFan'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    raw.templateID = this.id;
    this.copy(raw, 'split', 'track', 'type', 'price', 'openMode', 'planformMode', 'actionMode');
  }
}
