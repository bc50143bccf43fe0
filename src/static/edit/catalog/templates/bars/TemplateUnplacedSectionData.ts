import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateSectionData } from './TemplateSectionData';

/** A bar that is found by its number alone. The position it is stored with goes into the part. */
export class TemplateUnplacedSectionData extends TemplateSectionData {
  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    raw.position = this.getProperty('position');
  }
}
