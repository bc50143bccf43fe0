import { num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { ProfileGauzeData } from '../materials/ProfileGauzeData';
import { TemplateFillData } from './TemplateFillData';

/** Security mesh of a sash, with the measures that a new mesh takes until the user changes them, in mm. */
export class TemplateGauzeData extends record(TemplateFillData, {
  defaultID: text('defaultID'),
  /** From the top of the mesh to the handle. */
  handleMarginTop: num('handleMarginTop', 0),
  theftproofCrosserHeight: num('theftproofCrosserHeight', 200),
  theftproofCrosserWidth: num('theftproofCrosserWidth', 200),
  theftproofCrosserMaxGap: num('theftproofCrosserMaxGap', 200),
  theftproofCrosserMinGap: num('theftproofCrosserMinGap', 40),
}) {
  /** The meshes that the sash permits. */
  declare optionGauzes: readonly ProfileGauzeData[] | null;
  declare gauzeDefault: ProfileGauzeData | null;

  protected override __initProp(): void {
    super.__initProp();
    this.optionGauzes ??= null;
    this.gauzeDefault ??= null;
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    raw.profileID = this.defaultID;
  }
}
