import { vesselPart } from './family';
import { PartEdgeData } from './PartEdgeData';

/** A part along an edge that owns other parts. */
export class PartEdgeVesselData extends vesselPart(PartEdgeData) {}
