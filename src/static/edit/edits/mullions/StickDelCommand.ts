import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isComplex } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { LeafUtil } from '@edit/document/leaves/LeafUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { LeafDelCommand } from '../leaves/LeafDelCommand';
import { AreaSplitUtil } from './AreaSplitUtil';
import { MullionCutUtil } from './MullionCutUtil';
import { StickBuildUtil } from './StickBuildUtil';

const FAILED = '删除失败！';

/** Takes a mullion out of its frame, with all that is there because of it, and makes one opening of the two beside it. */
export class StickDelCommand extends DWCommand {
  /**
   * @param delRelative false for a mullion that nothing ends on and that has only openings in one piece beside it; the
   * caller then has the design drawn anew
   */
  constructor(
    readonly stick: PartStickData,
    readonly delRelative = true,
  ) {
    super();
  }

  /**
   * Deletes mullions from the innermost ones outward, each with nothing but openings in one piece beside it.
   * @returns those that can't be deleted so, as damaged plans may have them
   */
  static deleteInward(sticks: readonly PartStickData[]): PartStickData[] {
    let waiting = [...sticks];
    for (let count = Infinity; waiting.length < count;) {
      count = waiting.length;
      waiting = waiting.filter((stick) => {
        const sides = sidesOf(stick.edge);
        const free = sides.length === 2 && sides.every((area) => !area.numChildren);
        if (free) new StickDelCommand(stick, false).execute();
        return !free;
      });
    }
    return waiting;
  }

  override get available(): boolean {
    return this.stick.edge !== null && this.stick.home !== undefined;
  }

  override processExecute(): void {
    const { delRelative, logics, stick } = this;
    if (delRelative) this.deleteDependent();
    MullionCutUtil.close([stick], 'none');
    this.dissolveGroup();
    this.remove();
    logics.select.disselect();
    if (delRelative) logics.project.updateDesign();
    stick.view?.update?.();
  }

  /** What ends on the mullion, directly or by way of others, and all leaves beside any of them. */
  private deleteDependent(): void {
    const sticks = StickUtil.findRelativeSticksToDel(this.stick);
    for (const leaf of LeafUtil.findRelativeLeafsToDel(sticks)) new LeafDelCommand(leaf, false).execute();
    const left = StickDelCommand.deleteInward(sticks.filter((stick) => stick !== this.stick));
    if (left.length) throw new RefusedError(FAILED);
  }

  private dissolveGroup(): void {
    const group = this.stick.equipartitionGroup;
    if (!group) return;
    for (const other of this.plan!.partsOf(PartCode.STICK))
      if (other !== this.stick && other.equipartitionGroup === group) other.equipartitionGroup = '';
  }

  private remove(): void {
    const { stick } = this;
    const edge = stick.edge!;
    const top = stick.frame?.area;
    const area = edge.area ?? this.findSplitArea(edge);
    const sides = sidesOf(edge);
    const joined = area && area === top && area.splits.length > 1 ? joinSides(sides) : null;
    const holders = this.findHolders(sides);
    const vertexes = isComplex(edge) ? edge.ps : [edge.p1, edge.p2];

    PartUtil.removeData(stick);
    for (const side of sides) AreaUtil.removeData(side, { vertices: false });
    if (joined) {
      AreaUtil.registData(joined, { vertices: false });
      joined.parent = top!;
      for (const side of joined.edges) side.parent = EdgeUtil.findConcidence(side, holders);
    }
    EdgeUtil.removeData(edge);
    if (area) area.splits = area.splits.filter((split) => split !== edge);
    for (const vertex of new Set<VertexData | null>(vertexes)) if (vertex) VertexUtil.removeData(vertex);
  }

  /** The edges that the openings beside the mullion lie on, without its own. */
  private findHolders(sides: readonly AreaData[]): EdgeData[] {
    const own = StickBuildUtil.segmentsOf(this.stick.edge!);
    const holders = new Set(sides.flatMap((side) => side.edges.map(({ parent }) => parent)));
    return [...holders].filter((holder) => holder !== null).filter((holder) => !own.includes(holder));
  }

  private findSplitArea(edge: EdgeData): AreaData | null {
    return this.plan!.areas.toArray().find(({ splits }) => splits[0] === edge) ?? null;
  }
}

const sidesOf = (edge: EdgeData | null): AreaData[] =>
  edge ? [...new Set(AreaUtil.findSideAreasByStickEdge(edge))] : [];

/** The area that takes the place of the two beside a mullion. */
function joinSides([one, other, ...more]: readonly AreaData[]): AreaSubData {
  const joined = one && other && !more.length ? AreaSplitUtil.combineData(one, other) : null;
  if (!joined) throw new RefusedError(FAILED);
  return joined;
}
