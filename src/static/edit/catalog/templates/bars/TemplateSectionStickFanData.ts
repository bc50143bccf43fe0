import { TemplateUnplacedSectionData } from './TemplateUnplacedSectionData';

/** Main bar of a sash mullion. */
export class TemplateSectionStickFanData extends TemplateUnplacedSectionData {}
