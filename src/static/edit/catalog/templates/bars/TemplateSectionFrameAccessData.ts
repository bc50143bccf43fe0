import { TemplatePositionData } from './TemplatePositionData';

/** Accessory bar of a frame side. */
export class TemplateSectionFrameAccessData extends TemplatePositionData {}
