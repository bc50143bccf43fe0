import type { VertexData } from '@edit/document/graph/VertexData';
import { DWSprite } from '../canvas/DWSprite';
import { CircleHandle } from './CircleHandle';

/** The handle on a corner of the design. */
export class VertexView2D extends DWSprite {
  constructor(public data: VertexData) {
    super();
    this.mouseEnabled = true;
    this.createChildren();
  }

  createChildren(): void {
    CircleHandle.draw(this);
    this.visible = false;
  }

  update(): void {
    const { hostEdge, visible, x, y } = this.data;
    this.cursor = hostEdge?.direction === 'horizontal' ? 'ew-resize' : 'ns-resize'; // along a post, else up and down
    this.visible = visible;
    this.position.set(x, y);
  }
}
