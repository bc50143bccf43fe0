import { EdgeSimpleData } from './EdgeSimpleData';

/** A straight edge. */
export class EdgeLineData extends EdgeSimpleData {}
