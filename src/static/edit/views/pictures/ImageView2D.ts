import { DWSprite } from '../canvas/DWSprite';

/** Pictures behind the design, each a `PartImageView2D`. */
export class ImageView2D extends DWSprite {}
