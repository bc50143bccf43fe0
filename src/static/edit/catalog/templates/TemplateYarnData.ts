import { record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { ProfileYarnData } from '../materials/ProfileYarnData';
import { TemplateFillData } from './TemplateFillData';

/** Insect screen of a sash. */
export class TemplateYarnData extends record(TemplateFillData, { defaultID: text('defaultID') }) {
  /** The screens that the sash permits. */
  declare optionYarns: readonly ProfileYarnData[] | null;
  declare yarnDefault: ProfileYarnData | null;

  protected override __initProp(): void {
    super.__initProp();
    this.optionYarns ??= null;
    this.yarnDefault ??= null;
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    raw.profileID = this.defaultID;
  }
}
