import { TemplatePositionData } from './TemplatePositionData';

/** Main bar of a frame side. */
export class TemplateSectionFrameData extends TemplatePositionData {}
