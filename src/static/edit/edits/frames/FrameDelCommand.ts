import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { LeafUtil } from '@edit/document/leaves/LeafUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { LeafDelCommand } from '../leaves/LeafDelCommand';
import { StickDelCommand } from '../mullions/StickDelCommand';
import { DockUtil } from './DockUtil';

const WALLS = ['leftWall', 'topWall', 'rightWall', 'bottomWall', 'bgWall'] as const;
/** The order in which neighbours are looked for. */
const SIDES = [DockUtil.LEFT, DockUtil.TOP, DockUtil.RIGHT, DockUtil.BOTTOM];
/** Placed on its own. */
const FREE = '-1';

/** Removes a frame with everything in it. The caller makes sure that it doesn't stand between two others. */
export class FrameDelCommand extends DWCommand {
  constructor(readonly frame: PartFrameData) {
    super();
  }

  override get available(): boolean {
    return this.frame.area !== null && this.frame.home !== undefined;
  }

  override processExecute(): void {
    const { frame, logics } = this;
    const plan = this.plan!;
    for (const leaf of LeafUtil.findLeafsInFrame(frame)) new LeafDelCommand(leaf, false).execute();
    StickDelCommand.deleteInward(PartUtil.retrieveSticksInFrame(frame));
    this.handOver();
    this.unlink();
    this.removeWalls();
    this.remove();
    plan.hostIDs = plan.hostIDs.filter((id) => id !== frame.id);
    if (!plan.frameAdded) assign(plan, { sillWidth: 0, sillHeight: 0 });
    logics.select.disselect();
    logics.project.updateDesign();
  }

  /** Another frame becomes the main one, with the casing of the whole opening, or the one that was placed on its own. */
  private handOver(): void {
    const { frame } = this;
    const { main, position } = frame;
    const next = main || position === FREE ? this.findNext() : null;
    if (next) next.position = FREE;
    if (!main) return;
    frame.area!.main = false;
    // Of an order's line only frames of its own: those of others have nothing to do with its casing.
    const heir = [next, ...this.plan!.frames].find((other) => other && other !== frame && PartUtil.inHost(other));
    if (heir?.area) {
      heir.area.main = true;
      CasingUtil.hand(frame, heir);
    } else if (next && CasingUtil.isWrapped(frame.bordure)) CVPrompt.show('包套已随该框删除，请在新框上重新设置！');
  }

  private findNext(): PartFrameData | null {
    const { frame } = this;
    const linked = SIDES.map((side) => DockUtil.getNeighbour(frame, side));
    const beside = linked.find((part) => isPart(part, PartCode.FRAME));
    if (beside) return beside;
    for (const side of ['l', 't', 'r', 'b'] as const) {
      const near = ProjectUtil.getNearFrame(frame, side);
      if (near) return near;
    }
    return this.plan!.frames.find((other) => other !== frame) ?? null;
  }

  private unlink(): void {
    const { frame } = this;
    for (const side of SIDES) DockUtil.join(frame, side, null);
    for (const post of this.plan!.corners) {
      if (post.belong !== frame) continue;
      post.belong = [post.rigupLeft, post.rigupRight].find((part) => isPart(part, PartCode.FRAME)) ?? null;
    }
  }

  private removeWalls(): void {
    const { frame } = this;
    for (const key of WALLS) {
      const wall = frame[key];
      if (!wall) continue;
      wall.frame = null;
      frame[key] = null;
      this.plan!.walls.delete(wall.id);
    }
  }

  /** What a damaged plan has left in the frame goes, too. */
  private remove(): void {
    const { frame } = this;
    const area = frame.area!;
    const edges = AreaUtil.retrieveAllEdges(area);
    const vertexes = AreaUtil.retrieveAllVertices(area);
    PartUtil.removeData(frame);
    AreaUtil.removeData(area, { edges: false, vertices: false, deep: true });
    for (const edge of edges) EdgeUtil.removeData(edge);
    for (const vertex of vertexes) VertexUtil.removeData(vertex);
  }
}
