import { TemplatePositionData } from './TemplatePositionData';

/** Main bar of a mullion; its position is always "T_0". */
export class TemplateSectionStickData extends TemplatePositionData {}
