import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { VertexData } from '@edit/document/graph/VertexData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { DockUtil } from './DockUtil';
import { ElevationArcChangeCommand } from './ElevationArcChangeCommand';
import { ModuleMoveUtil } from './ModuleMoveUtil';

/** Puts the corner of an empty frame, or an end of a corner post, at another place. In mm on the sketch. */
export class VertexDragCommand extends DWCommand {
  constructor(
    readonly vertex: VertexData,
    readonly newX: number,
    readonly newY: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { newX, newY, vertex } = this;
    this.moveLabel();
    const frame = vertex.topArea?.frame;
    const before = frame?.bounds?.clone();
    const { y: oldY } = vertex;
    vertex.x = newX;
    vertex.y = newY;
    if (frame && before) {
      ModuleMoveUtil.followSides(frame, before);
      this.stretchWall(frame, newY - oldY);
    }
    // What is no rectangle any more can't be bent.
    if (frame?.arcInfo && !FrameUtil.checkElevationArc(frame.area!))
      new ElevationArcChangeCommand(frame, frame.arcInfo, null).execute();
    this.logics.project.updateDesign();
  }

  /** The wall beside the corner is as long as its side of the frame. */
  private stretchWall({ area, leftWall, rightWall }: PartFrameData, distance: number): void {
    const corner = area!.vertexes.indexOf(this.vertex); // bottom left, top left, top right, bottom right
    const wall = corner < 2 ? leftWall : rightWall;
    const side = corner === 1 || corner === 2 ? DockUtil.TOP : DockUtil.BOTTOM;
    if (wall?.autoSuit) ModuleMoveUtil.stretchWall(wall, side, distance);
  }

  /** The label of a corner post hangs on its lower or right end. */
  private moveLabel(): void {
    const { newX, newY, vertex } = this;
    const post = this.plan?.corners.find(({ edge }) => edge !== null && edge === vertex.hostEdge);
    const label = post && PartTextUtil.getCorner(post);
    if (!label) return;
    if (isUpright(post) && vertex === post.edge!.p1) label.y += newY - vertex.y;
    if (!isUpright(post) && vertex === post.edge!.p2) label.x += newX - vertex.x;
  }
}

const isUpright = ({ shape }: PartCornerData): boolean => shape === 'corner_v';
