import { TemplateUnplacedSectionData } from './TemplateUnplacedSectionData';

/** Bar of a corner post. */
export class TemplateSectionCornerData extends TemplateUnplacedSectionData {}
