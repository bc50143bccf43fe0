import { record, text } from '@edit/framework/records/record';
import { TemplateEdgeVesselData } from './TemplateEdgeVesselData';

/** A mullion inside a sash. */
export class TemplateStickFanData extends record(TemplateEdgeVesselData, { shape: text('shape') }) {}
