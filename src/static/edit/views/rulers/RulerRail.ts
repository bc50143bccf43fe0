import { Ruler, RULER_INK } from './Ruler';

/** The height of a pane in a sash that rails divide, or of the whole sash. */
export class RulerRail extends Ruler {
  override direct: -1 | 1 = 1;
  override color = RULER_INK;
}
