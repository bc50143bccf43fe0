import { FanType } from '@edit/codes/FanType';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Refresh } from '@edit/framework/commands/Refresh';
import { Journal } from '@edit/framework/records/Journal';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';

/** Along upright mullions openings lie from left to right, along level ones from top to bottom. */
interface Way {
  readonly axis: 'x' | 'y';
  /** Sides of an opening: those along the mullions, those across at a mullion's start and end, and the far one. */
  readonly along: readonly [number, number];
  readonly start: number;
  readonly end: number;
  readonly far: number;
  readonly size: 'length' | 'height';
}

// Of a rectangle: 0 left, 1 top, 2 right, 3 bottom.
const UPRIGHT: Way = { axis: 'x', along: [0, 2], start: 3, end: 1, far: 2, size: 'length' };
const LEVEL: Way = { axis: 'y', along: [1, 3], start: 0, end: 2, far: 3, size: 'height' };

const isNone = (shift: number): boolean => MathUtil.isZero(shift, DesignConsts.ACCURACY);
const mean = (values: readonly number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;

/**
 * Moves mullions of a group until the glass between them is equally large, and the sashes of a leaf until their bars are
 * equally long. What they are to be equal in, only the calculation knows: it runs this and then lays out anew.
 */
export class ProjectOptimizeCommand extends DWCommand {
  /** Whether anything has moved. */
  optimized = false;
  /** Without the switch to the drawing's coordinates: undo and redo find the plan in them. */
  private moves: Journal | null = null;

  /** It runs within a check, which has yet to say what is up to date. */
  protected override edited(): void {}

  override processExecute(): void {
    const { logics } = this;
    const plan = OpenPlan.data; // the one that is being calculated
    if (!plan) return;
    const move = (): void => {
      this.optimizeSticks(plan);
      for (const leaf of plan.partsOf(PartCode.LEAF)) if (this.optimizeLeaf(leaf)) this.optimized = true;
      if (!this.optimized) return;
      logics.project.updateDesign();
      logics.project.invalidateSave();
    };
    this.moves = withCoords(plan, 'flash', () => Journal.record(move));
    if (!this.optimized || plan !== this.plan) return;
    this.presenter.queue.follow(this);
    Refresh.repeat(() => logics.project.invalidateValidate()); // undone or redone, nobody has checked it
  }

  override processUndo(): void {
    this.moves?.undo();
  }

  override processRedo(): void {
    this.moves?.redo();
  }

  // --- mullions ---

  private optimizeSticks(plan: ProjectData): void {
    const groups = new Map<string, PartStickData[]>();
    for (const stick of plan.partsOf(PartCode.STICK)) {
      const { edge, equipartitionGroup: group } = stick;
      if (group && edge) groups.set(group, [...(groups.get(group) ?? []), stick]);
    }
    for (const sticks of groups.values()) this.optimizeGroup(sticks.map(({ edge }) => edge!));
  }

  private optimizeGroup(edges: readonly EdgeData[]): void {
    const [first] = edges as [EdgeData];
    const way = first.direction === 'horizontal' ? LEVEL : UPRIGHT;
    const row = findRow(edges, way);
    const fans = row && chooseFans(row);
    if (!fans) return;
    const fills = fans
      .map((fan) => ({ area: fan.area!, fill: PartUtil.retrieveFillInFan(fan) }))
      .filter(({ fill }) => fill)
      .sort((a, b) => a.area.center[way.axis] - b.area.center[way.axis]);
    if (!fills.every(({ fill }) => isMade(fill!))) return;
    const sizes = fills.map(({ fill }) => fill!.layout[way.size]);
    const aim = mean(sizes);
    let shift = 0;
    const moves = fills.slice(0, -1).map(({ area }, i) => {
      shift += aim - sizes[i]!;
      return { edge: PartUtil.retrieveStickByEdge(area.edges[way.far] ?? null)?.edge, by: shift };
    });
    const top = first.area!;
    const vertexes = AreaUtil.retrieveAllVertices(top);
    for (const { by, edge } of moves) {
      if (!edge?.p1 || !edge.p2 || isNone(by)) continue;
      const place = edge.p1[way.axis] + by;
      for (const vertex of [edge.p1, edge.p2, ...vertexes.filter(({ lapEdge }) => lapEdge === edge)])
        vertex[way.axis] = place;
      this.optimized = true;
    }
  }

  // --- sashes ---

  private optimizeLeaf(leaf: PartLeafData): boolean {
    if (!leaf.optimizeEnabled || leaf.numSplits < 2 || !leaf.area || !AreaUtil.isRectangle(leaf.area)) return false;
    const fans = PartUtil.retrieveFansByLeaf(leaf);
    // Screens follow only where the glass is in its place.
    return [FanType.GLASS, FanType.YARN].some((type) => this.optimizeFans(fans.filter((fan) => fan.type === type)));
  }

  private optimizeFans(fans: readonly PartFanData[]): boolean {
    const sorted = [...fans].sort((a, b) => a.split - b.split);
    if (sorted.length < 2 || sorted.some(({ split }, i) => split !== i + 1)) return false;
    const tops = sorted.map((fan) => PartUtil.retrieveSectionMainByFan(fan, 1));
    const bars = tops.filter((bar) => bar !== null);
    if (bars.length < tops.length || !bars.every(isPlaced) || !bars.every((bar) => isAlike(bar, bars[0]!)))
      return false;
    const lengths = bars.map(({ layout }) => (layout.visible ? layout.length : layout.room));
    if (lengths.every((length) => isNone(length - lengths[0]!))) return false;
    const aim = mean(lengths);
    if (aim <= 0) return false; // the leaf is too narrow for its sashes, however it is divided
    let shift = 0;
    bars.forEach(({ edge }, i) => {
      shift += aim - lengths[i]!;
      const side = edge?.area?.edges[2];
      if (!side?.p1 || !side.p2 || isNone(shift)) return; // the leaf's own side stays
      side.p1.x = side.p2.x = side.p1.x + shift;
    });
    return true;
  }
}

/** The openings between the mullions, in one row; where others cross them there may be two. None that isn't complete. */
function findRow(edges: readonly EdgeData[], way: Way): AreaData[] | null {
  const [{ area: top, direction, p1, p2 }] = edges as [EdgeData];
  const sides = edges.map((edge) => [...new Set(AreaUtil.findSideAreasByStickEdge(edge))]);
  if (!top || sides.some(({ length }) => length !== 2)) return null;
  const bounds = new Set([...edges, ...top.edges.filter((edge) => edge.direction === direction)]);
  const between = [...new Set(sides.flat())].filter(({ edges: own }) =>
    way.along.every((side) => own.length === 4 && own[side]!.parent && bounds.has(own[side]!.parent)),
  );
  const rows = [
    between.filter(({ edges: own }) => own[way.start]!.parent === p1?.lapEdge),
    between.filter(({ edges: own }) => own[way.end]!.parent === p2?.lapEdge),
  ];
  const [best] = rows
    .map((row) => ({ row, priority: row.length === edges.length + 1 ? priorityOf(row) : 0 }))
    .sort((a, b) => b.priority - a.priority);
  return best!.priority ? best!.row : null;
}

/** 2 where all openings hold leaves that open, 1 where all are fixed, else 0. */
function priorityOf(row: readonly AreaData[]): number {
  const [type, ...others] = new Set(row.map((area) => PartUtil.retrieveLeafByArea(area)?.type));
  if (type === undefined || others.length) return 0;
  return type === LeafType.ACTIVE ? 2 : 1;
}

/** Of each opening the sash that is made equal; none when the leaves differ in their sashes. */
function chooseFans(row: readonly AreaData[]): PartFanData[] | null {
  const leaves = row.map((area) => PartUtil.retrieveLeafByArea(area)!);
  const fans = leaves.map((leaf) => PartUtil.retrieveFansByLeaf(leaf));
  const types = fans.map((each) => each.map(({ type }) => type));
  const [first] = types as [number[]];
  const alike = leaves.every(({ numSplits, numTracks }) => numSplits === 1 && numTracks === leaves[0]!.numTracks);
  if (!alike || !first.length || types.some((each) => each.join() !== first.join())) return null;
  const place = first.indexOf(Math.min(...first));
  return fans.map((each) => each[place]!);
}

/** What is hidden, too narrow or in a frame that isn't valid has no size, or still that of an earlier calculation. */
function isMade({ hasFailed, layout }: PartData): boolean {
  return layout.visible && !hasFailed;
}

/** A bar without room counts: its sash may get some from the others. */
function isPlaced({ hasFailed, profile, visible }: PartSectionData): boolean {
  return visible && profile !== null && !hasFailed;
}

function isAlike(a: PartSectionData, b: PartSectionData): boolean {
  const joints = ({ lapA, lapB }: PartSectionData): string =>
    [lapA, lapB].map((lap) => `${lap?.type} ${lap?.line}`).join();
  return a.profile === b.profile && joints(a) === joints(b);
}
