import { PartParentVew2D } from '../parts/PartParentVew2D';

/** A corner post: its bars. */
export class PartCornerView2D extends PartParentVew2D {}
