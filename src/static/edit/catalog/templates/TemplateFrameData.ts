import { num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { PositionData } from './PositionData';
import { TemplateAreaVesselData } from './TemplateAreaVesselData';

/** An outer frame. */
export class TemplateFrameData extends record(TemplateAreaVesselData, {
  /** The sections of a "free" frame all take the template of position "K_0". */
  shape: text('shape'),
  numEdges: num('numEdges', 4),
  plateID: text('plateID'),
  editTime: num('editTime', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  /** One for each side; sides past the end take the first. */
  declare positions: readonly PositionData[];

  protected override __initProp(): void {
    super.__initProp();
    this.positions ??= [];
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'plateID', 'editTime');
  }
}
