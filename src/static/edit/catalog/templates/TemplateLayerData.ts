import { num, record, text } from '@edit/framework/records/record';
import type { ProfileGlassData } from '../materials/ProfileGlassData';
import { ProfileUtil } from '../materials/ProfileUtil';
import { TemplateData } from './TemplateData';

/** One pane of a glass scheme. */
export class TemplateLayerData extends record(TemplateData, {
  /** From 1. */
  index: num('index', 1),
  defaultID: text('default_glass_id'),
}) {
  get optionIDs(): readonly string[] {
    return (this.getProperty('option_glass_ids', 'list') as readonly unknown[]).map(String);
  }

  get profileDefault(): ProfileGlassData | null {
    return ProfileUtil.retrieveGlass(this.defaultID);
  }

  /** The panes that may be chosen, as far as they are loaded. */
  get options(): readonly ProfileGlassData[] {
    return ProfileUtil.retrieveGlasses(this.optionIDs);
  }
}
