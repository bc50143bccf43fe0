import { flag, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateEdgeVesselData } from './TemplateEdgeVesselData';

/** A corner post between two frames. */
export class TemplateCornerData extends record(TemplateEdgeVesselData, {
  plateID: text('plateID'),
  /** With 2 a new post stands at a right angle. */
  lock: num('lock'),
  /** In degrees. */
  angle: num('angle', 0),
  multiColor: flag('multiColor'),
  /** Widths of the two faces, in mm. */
  length: num('length', 0),
  width: num('width', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'plateID', 'multiColor', 'lock');
    raw.angle = this.lock === 2 ? 90 : this.angle;
    this.copy(raw, 'length', 'width');
    // The post belongs to its own series, whichever one the plan is drawn in.
    const { brand, bom } = this;
    if (brand) raw.brandID = brand.id;
    if (bom) raw.bomID = bom.id;
  }
}
