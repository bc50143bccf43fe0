import { TemplatePositionData } from './TemplatePositionData';

/** Accessory bar of a transfer frame's side. */
export class TemplateSectionTransferAccessData extends TemplatePositionData {}
