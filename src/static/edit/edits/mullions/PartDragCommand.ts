import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { AreaSplitUtil } from './AreaSplitUtil';
import { LapSlideUtil } from './LapSlideUtil';

/** Moves a mullion or the side of a frame along one axis. Its ends slide along the bars that they end on. */
export class PartDragCommand extends DWCommand {
  /** @param newValue where the bar then stands on the axis, in mm on the sketch */
  constructor(
    readonly data: PartSectionData & { edge: EdgeData | null },
    readonly axis: Axis,
    readonly oldValue: number,
    readonly newValue: number,
  ) {
    super();
  }

  override get available(): boolean {
    return Boolean(this.data.edge?.p1 && this.data.edge.p2);
  }

  override processExecute(): void {
    const { axis, newValue } = this;
    const edge = this.data.edge!;
    for (const vertex of this.findVertexes(edge)) {
      const old = vertex[axis === 'x' ? 'y' : 'x'];
      vertex[axis] = newValue;
      LapSlideUtil.slide(vertex, axis, old);
    }
    if (axis === 'x') this.spaceLeaves(edge);
    const area = (this.data.host as Partial<PartFrameData> | null)?.area;
    EdgeUtil.updateArcsCenter(this.plan);
    if (area) LapSlideUtil.returnToArcs(area);
    if (area && !LapSlideUtil.isSound(area)) throw new RefusedError('尺寸超出了限制范围！');
    this.logics.project.updateDesign({ placeTexts: true });
  }

  /** A mullion takes along what lies on it; mullions that end on a frame's side stay. */
  private findVertexes(edge: EdgeData): Set<VertexData> {
    const inside = this.data.code === PartCode.SECTION_STICK ? EdgeUtil.retrieveVertexes(edge) : [];
    return new Set([edge.p1!, edge.p2!, ...(inside.filter((point) => 'lapEdge' in point) as VertexData[])]);
  }

  /** The sashes beside the bar share the new width equally. */
  private spaceLeaves(edge: EdgeData): void {
    for (const area of EdgeUtil.findNearestAreasHasLeaf(edge)) {
      const leaf = area.splits.length ? PartUtil.retrieveLeafByArea(area) : null;
      if (leaf) AreaSplitUtil.updateDivideLeaf(leaf);
    }
  }
}
