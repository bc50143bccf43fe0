import { DWSprite } from '../canvas/DWSprite';

/** Lies over something on the sketch: a click on it selects that. */
export class PickArea extends DWSprite {
  data: object | null = null;
}
