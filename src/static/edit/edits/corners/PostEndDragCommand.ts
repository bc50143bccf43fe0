import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { VertexData } from '@edit/document/graph/VertexData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { VertexDragCommand } from '../frames/VertexDragCommand';

/** Moves an end of a corner post between neighbours. From then on the post no longer follows their length. */
export class PostEndDragCommand extends DWCommand {
  constructor(
    readonly post: PartCornerData,
    readonly vertex: VertexData,
    readonly newX: number,
    readonly newY: number,
  ) {
    super();
  }

  override processExecute(): void {
    this.post.autoSuit = false;
    new VertexDragCommand(this.vertex, this.newX, this.newY).execute();
  }
}
