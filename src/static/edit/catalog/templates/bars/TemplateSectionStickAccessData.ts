import { TemplatePositionData } from './TemplatePositionData';

/** Accessory bar of a mullion. */
export class TemplateSectionStickAccessData extends TemplatePositionData {}
