import { TemplateSectionFanData } from './TemplateSectionFanData';

/** Glazing bead of a sash. */
export class TemplateSectionBattenData extends TemplateSectionFanData {}
