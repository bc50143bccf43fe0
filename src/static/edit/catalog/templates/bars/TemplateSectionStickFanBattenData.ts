import { TemplateUnplacedSectionData } from './TemplateUnplacedSectionData';

/** Glazing bead of a sash mullion. */
export class TemplateSectionStickFanBattenData extends TemplateUnplacedSectionData {}
