/*
 * Draws a strip for the edge it is given and sets a cursor to match; each assignment clears the
 * old strip first, and null leaves none.
 */
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';

/** A strip along one side of a frame, by which the side is dragged. */
export class Side extends DWSprite {
  private edge: EdgeData | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
  }

  get data(): EdgeData | null {
    return this.edge;
  }

  set data(value: EdgeData | null) {
    this.edge = value;
    this.clear();
    if (!value) return;
    // A horizontal side moves up and down, hence 'ns-resize'; a direction other than these two
    // gets 'move'.
    this.cursor = { horizontal: 'ns-resize', vertical: 'ew-resize' }[value.direction as string] ?? 'move';
    GraphicsUtil.drawShape(this, true, ShapeUtil.getEdgeSidePoints(value));
    this.fill({ color: 0x00ff00, alpha: 0.2 }).hairline(0x333333);
  }
}
