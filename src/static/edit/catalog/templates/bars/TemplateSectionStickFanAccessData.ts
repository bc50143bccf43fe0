import { TemplateUnplacedSectionData } from './TemplateUnplacedSectionData';

/** Accessory bar of a sash mullion. */
export class TemplateSectionStickFanAccessData extends TemplateUnplacedSectionData {}
