import { TemplateSectionFanData } from './TemplateSectionFanData';

/** Accessory bar of a sash side. */
export class TemplateSectionFanAccessData extends TemplateSectionFanData {}
