/*
 * Removes a bar from a sash in a fixed order. The bars that end on it go first, each through a
 * command of its own. Then the two areas beside the bar are found by the parents of their edges,
 * the bar is taken out, and areas and panes are joined. Last come the bar's edge, its end points
 * and its entry in `splits`, before the selection is cleared and the design updated. If the areas
 * can't be paired or combined, the command throws `RefusedError`.
 */
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import type { PartStickFanData } from '@edit/document/sashBars/PartStickFanData';
import { AreaSplitUtil } from '@edit/edits/mullions/AreaSplitUtil';
import { BarCutUtil } from '@edit/edits/sashBars/BarCutUtil';
import { PaneUtil } from '@edit/edits/sashBars/PaneUtil';
import { StickFanBuildUtil } from '@edit/edits/sashBars/StickFanBuildUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';

const FAILED = '删除失败！';

/** Takes a bar out of a sash, with those that end on it, and makes one pane of the two beside it. */
export class StickFanDelCommand extends DWCommand {
  constructor(readonly stick: PartStickFanData) {
    super();
  }

  /**
   * `processExecute` depends on this check: it uses the edge and the sash of the bar without
   * testing them for null.
   */
  override get available(): boolean {
    return this.stick.home !== undefined && this.stick.edge !== null && this.stick.fan !== null;
  }

  override processExecute(): void {
    const { logics, stick } = this;
    // Has to come first: a bar that ends on this one divides the area on its side, which could
    // leave three areas beside the bar where exactly two are required below.
    this.deleteDependent();
    const edge = stick.edge!;
    const fan = stick.fan!;
    const whole = edge.area as AreaStickFanData;
    // An area lies beside the bar if one of its edges has the bar's left or right edge as its
    // parent.
    const sides = (whole.children as readonly AreaStickFanData[] | null)?.filter(({ edges }) =>
      edges.some(({ parent }) => parent && [edge.edgeLeft, edge.edgeRight].includes(parent)),
    );
    if (sides?.length !== 2) throw new RefusedError(FAILED);

    for (const end of [edge.p1!, edge.p2!]) BarCutUtil.join(fan, end);
    PartUtil.removeData(stick);
    // Fills are looked up while both side areas still exist, since `joinAreas` removes them; a
    // side without a fill adds nothing.
    const panes = sides.flatMap((side) => PartUtil.retrieveFillInArea(side, fan.track) ?? []);
    // `joinAreas` is an argument and so runs before `PaneUtil.join`, which receives the new area,
    // or null if the sash is no longer divided.
    PaneUtil.join(panes, fan, this.joinAreas(sides, whole));
    EdgeUtil.removeData(edge);
    for (const end of [edge.p1!, edge.p2!]) VertexUtil.removeData(end);
    // Follows `joinAreas`, which still counts this bar among the splits.
    whole.splits = whole.splits.filter((split) => split !== edge);
    StickFanBuildUtil.tellSides(whole);
    PaneUtil.placeName(fan);

    logics.select.disselect();
    logics.stickFan.updateAreas();
    logics.project.updateDesign();
  }

  /**
   * A bar depends on this one if one of its ends is also an end of an edge whose parent is a side
   * of this bar. Its own command starts with the same search, so chains of bars are removed from
   * the far end.
   */
  private deleteDependent(): void {
    const { edge, fan } = this.stick;
    const sides = [edge!.edgeLeft, edge!.edgeRight];
    const meets = (end: VertexData): boolean =>
      (AreaUtil.retrieveAreasByVertex(end) ?? [])
        .flatMap(({ edges }) => edges)
        .some(({ p1, p2, parent }) => (p1 === end || p2 === end) && parent && sides.includes(parent));
    // Deleting one may take others along.
    const next = (): PartStickFanData | undefined =>
      childrenOf(fan, PartCode.STICK_FAN).find(
        (other) => other !== this.stick && [other.edge!.p1!, other.edge!.p2!].some(meets),
      );
    for (let other = next(); other; other = next()) new StickFanDelCommand(other).execute();
  }

  /** @returns the area that takes the place of the two beside the bar; none when no other bar divides the sash */
  private joinAreas(sides: readonly AreaStickFanData[], whole: AreaStickFanData): AreaStickFanData | null {
    const [one, other] = sides as [AreaStickFanData, AreaStickFanData];
    // Gathers the parents of the borders while the two areas still have them, without duplicates
    // or nulls, and drops those that belong to the edge of the removed bar.
    const holders = [...new Set(sides.flatMap(({ edges }) => edges.map(({ parent }) => parent)))]
      .filter((holder) => holder !== null)
      .filter(({ parent }) => parent !== this.stick.edge);
    // The bar itself is still in `splits`: a length of 1 means that it was the last one and no
    // joined area is needed, while 2 means that another bar remains.
    const joined = whole.splits.length > 1 ? AreaSplitUtil.combineData(one, other) : null;
    if (!joined && whole.splits.length > 1) throw new RefusedError(FAILED);
    for (const side of sides) AreaUtil.removeData(side, { vertices: false });
    if (!joined) return null;
    AreaUtil.registData(joined, { vertices: false });
    joined.parent = whole;
    // The new borders need parents again, because the search for the areas beside a bar goes by
    // them.
    for (const side of joined.edges) side.parent = EdgeUtil.findConcidence(side, holders);
    return joined as AreaStickFanData;
  }
}
