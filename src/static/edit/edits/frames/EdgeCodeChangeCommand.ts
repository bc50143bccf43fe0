import { EdgeCode } from '@edit/codes/EdgeCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { LapSlideUtil } from '../mullions/LapSlideUtil';
import { ElevationArcChangeCommand } from './ElevationArcChangeCommand';
import { ModuleMoveUtil } from './ModuleMoveUtil';

/** Links of a mullion's end to the edges that meet there. */
const ENDS = ['lapEdge', 'hostEdge', 'leftEdge', 'rightEdge'] as const;

/** Makes an arc of a straight side or mullion, or a straight one of an arc. */
export class EdgeCodeChangeCommand extends DWCommand {
  /** The edge that has taken the place of the old one, under its id. */
  edgeNew: EdgeData | null = null;

  /** @param code an `EdgeCode`, line or arc */
  constructor(
    private readonly edgeOld: EdgeData,
    private readonly code: number,
  ) {
    super();
  }

  override get available(): boolean {
    return this.edgeOld.code !== this.code && this.edgeOld.home !== undefined;
  }

  override processExecute(): void {
    const { code, edgeOld: old, logics, plan } = this;
    const bar = old.superPart;
    const frame = bar?.frame;
    // A frame is either bent along its width or has arched sides.
    if (code === EdgeCode.ARC && frame?.arcInfo) new ElevationArcChangeCommand(frame, frame.arcInfo, null).execute();

    const before = frame?.bounds?.clone();
    const reversed = EdgeChangeUtil.bulgesBack(old);
    const pieces = old.children?.toArray() ?? [];
    const edge = replace(plan!, old, code, reversed);
    if (reversed && isArc(edge)) edge.arcHeight = -edge.arcHeight;
    for (const piece of pieces) {
      const next = replace(plan!, piece, code, EdgeUtil.samedir(piece, edge) === reversed);
      next.parent = edge;
    }
    this.edgeNew = edge;
    EdgeUtil.updateArcsCenter(this.plan);
    if (frame?.area && !(LapSlideUtil.isClosed(frame.area) && isFree(edge, frame)))
      throw new RefusedError('尺寸超出了限制范围！');
    if (frame && before) ModuleMoveUtil.followSides(frame, before);
    logics.select.disselect();
    logics.project.updateDesign();
  }
}

/** Whether no other bar crosses the edge: under an arched one it may have had room as an arch only. */
function isFree(edge: EdgeData, frame: PartFrameData): boolean {
  const others = AreaUtil.retrieveTopEdgesInFrame(frame).filter((other) => other !== edge);
  return !EdgeChangeUtil.calculateIntersect(others, edge.geom);
}

/** Replaces the edge's record, under its id and with all links to it: the code of an edge chooses its class. */
function replace(plan: ProjectData, old: EdgeData, code: number, clockwise: boolean): EdgeData {
  const { arcHeight: _, arcInfoData: __, clockwise: ___, ...kept } = old.toJSONObject();
  const parts = plan.parts.find('edgeID', old.id);
  const edge = EdgeUtil.createData({ ...kept, code, ...(code === EdgeCode.ARC && { clockwise }) });
  EdgeUtil.registData(edge, false);
  const swap = (edges: readonly EdgeData[]): EdgeData[] => edges.map((each) => (each === old ? edge : each));
  for (const area of plan.areas.toArray()) {
    if (area.edges.includes(old)) area.edges = swap(area.edges);
    if (area.splits.includes(old)) area.splits = swap(area.splits);
  }
  for (const vertex of plan.vertexes.toArray()) for (const end of ENDS) if (vertex[end] === old) vertex[end] = edge;
  for (const part of parts) (part as unknown as { edge: EdgeData }).edge = edge;
  return edge;
}
