import { vesselPart } from './family';
import { PartAreaData } from './PartAreaData';

/** A part in an area that owns other parts. */
export class PartAreaVesselData extends vesselPart(PartAreaData) {}
