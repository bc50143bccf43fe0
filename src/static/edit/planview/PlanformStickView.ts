/*
 * Draws a mullion's section as a filled rectangle at mid-depth of its frame, with the band giving
 * its position and direction.
 */
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Figure } from './Figure';
import type { PlanformBand } from './PlanformBand';

const { PLANFORM_FILL_COLOR, PLANFORM_FRAME_HEIGHT, PLANFORM_LINE_COLOR, PLANFORM_STICK_HEIGHT } = DesignConsts;
const WIDTH = 40;

/** An upright mullion, cut through. */
export class PlanformStickView extends Figure {
  constructor(stick: PartStickData, frameLeft: number, band: PlanformBand) {
    super();
    // Measured from the frame's left: 1200 in a frame starting at 500 gives 700; without an edge
    // point it is 0.
    const x = (stick.edge?.p1?.x ?? frameLeft) - frameLeft;
    this.moveTo(band.place({ x, y: -PLANFORM_FRAME_HEIGHT / 2 }), band.directionAt(x));
    // Centred on the figure's own origin, which the move above has placed.
    const section = new Rectangle(-WIDTH / 2, -PLANFORM_STICK_HEIGHT / 2, WIDTH, PLANFORM_STICK_HEIGHT);
    this.rectangle(section, { width: 5, color: PLANFORM_LINE_COLOR, fill: PLANFORM_FILL_COLOR });
  }
}
