import { TemplatePositionData } from './TemplatePositionData';

/** Main bar of a transfer frame's side. */
export class TemplateSectionTransferData extends TemplatePositionData {}
