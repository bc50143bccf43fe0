import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeLapUtil, SAME_PLACE } from '@edit/document/graph/EdgeLapUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { AreaSplitUtil } from '../mullions/AreaSplitUtil';
import { LapSlideUtil } from '../mullions/LapSlideUtil';
import { DockUtil } from './DockUtil';
import { ElevationArcUtil } from './ElevationArcUtil';
import { ModuleMoveUtil } from './ModuleMoveUtil';

/** Moved vertices stay this far from the next edge, in mm. */
const GAP = 10;
/** Left between the outermost corners of a frame whose arches alone are larger than the size it should get, in mm. */
const SMALLEST = 1;
/** Steps in which the corners of a frame with arched sides come to where its whole size is right. */
const TRIES = 10;
/** Digits of a place: only the rounding of a double goes. */
const PLACE = 9;
const ADJUSTED = '输入的数值不在范围内，已自动调整！';

/** What a ruler inside a frame measures, as places on its axis in mm on the sketch. */
export interface Stretch {
  readonly min: number;
  readonly pos: number;
  /** The next place beyond; none when the stretch is the whole frame. */
  readonly max?: number;
}

interface SizeOptions {
  /** By default the whole frame, arches included. */
  readonly stretch?: Stretch;
  /** "right" moves the right or lower side, "left" the left or upper one. */
  readonly direction?: 'left' | 'right';
  /** The length as the user gave it, where that isn't the one between the corners. */
  readonly inputNum?: number;
}

/**
 * Changes the size of a frame along one axis: `new VertexChangeCommand(frame, 'x', 2400)`. Either one side moves, with
 * all that is joined to it, and everything between the two sides keeps its proportions; or a line of vertices inside the
 * frame moves between the edges next to it.
 */
export class VertexChangeCommand extends DWCommand {
  readonly stretch: Stretch | null;
  readonly direction: 'left' | 'right';
  readonly inputNum: number;

  /** @param dis the new length between the vertices, in mm */
  constructor(
    readonly frame: PartFrameData,
    readonly axis: Axis,
    readonly dis: number,
    { stretch, direction = 'right', inputNum = dis }: SizeOptions = {},
  ) {
    super();
    this.stretch = stretch ?? null;
    this.direction = direction;
    this.inputNum = inputNum;
  }

  override get available(): boolean {
    return this.frame.area !== null;
  }

  private get area(): AreaData {
    return this.frame.area!;
  }

  private get whole(): boolean {
    return this.stretch?.max === undefined;
  }

  override processExecute(): void {
    if (!Number.isFinite(this.dis)) throw new RefusedError('尺寸超出了限制范围！');
    const holes = GlassUtil.getAllHoleInfo(GlassUtil.retrieveGlassInFrame(this.frame)).map((hole) => {
      const { width, height } = GlassHoleUtil.bounds(hole.part, hole.position);
      return { hole, width, height };
    });
    if (this.scales()) this.scaleFrame();
    else this.moveLine();
    EdgeUtil.updateArcsCenter(this.plan);
    if (!LapSlideUtil.isClosed(this.area)) throw new RefusedError('尺寸超出了限制范围！');
    for (const { hole, width, height } of holes) GlassHoleUtil.scale(hole, width, height);
    this.logics.project.updateDesign({ placeTexts: true });
  }

  /** An arched side counts as part of the whole height: then the last length, too, is changed by moving the side. */
  private scales(): boolean {
    if (this.whole) return true;
    const { shape, vertexes } = this.area;
    const { max, min } = this.stretch!;
    const { bottom } = Shape2DUtil.bounds(shape);
    const heights = vertexes.map(({ y }) => y);
    // From a mullion or another corner down, only the lower side moves.
    const isLast = max === bottom && min === Math.min(...heights);
    return this.axis === 'y' && isLast && Math.max(...heights) !== bottom && shape.numVertices !== 2;
  }

  /**
   * Whether each mullion still ends on its bar, and no bar has run into another one. Ends that an arch has hardly left
   * are put back onto it first.
   */
  private fits(moved: readonly VertexData[] = []): boolean {
    const { area } = this;
    for (const arch of archesOf(area)) arch.calculateArcCenter();
    const ends = AreaUtil.retrieveAllVertices(area);
    ends.forEach(returnToArch);
    if (!ends.every((end) => EdgeLapUtil.isOnBar(end))) return false;
    const bars = [...new Set(AreaUtil.retrieveTopEdgesInFrame(this.frame))];
    const isFree = (bar: EdgeData): boolean => {
      const others = bars.filter((other) => other !== bar);
      return !EdgeChangeUtil.calculateIntersect(others, bar.geom);
    };
    return bars
      .filter(({ code, p1, p2 }) => code === EdgeCode.ARC || moved.includes(p1!) || moved.includes(p2!))
      .every(isFree);
  }

  // --- the whole frame ---

  private scaleFrame(): void {
    const { axis, frame } = this;
    const [low, high] = this.extent();
    const before = Shape2DUtil.bounds(this.area.shape);
    const cornersOnly = this.stretch?.min === low && this.stretch.pos === high;
    const growth = low === high ? this.scaleArches() : this.scaleVertices(low, high, cornersOnly);
    if (!this.fits()) {
      const arched = AreaUtil.containsArcEdge(this.area);
      throw new RefusedError(arched ? '弧形框添加梃后不允许再修改整体尺寸！' : '包含弧梃的框不允许修改整体尺寸！');
    }
    // An arch may be too large for the new size, or have no room to grow.
    const [near, far] = cornersOnly ? this.extent() : this.outline();
    if (!MathUtil.equal(far - near, this.dis, 1)) CVPrompt.show(ADJUSTED);
    if (axis === 'x' && frame.arcInfo) {
      const { elevationArc, select } = this.logics;
      frame.arcInfo = ElevationArcUtil.stretch(frame.arcInfo, this.inputNum, elevationArc.getFixRadius());
      select.disselect();
    }
    if (!this.whole) return ModuleMoveUtil.followSides(frame, before);
    this.moveNeighbours(growth);
    // A half disc that gets narrower gets lower, too: what stands on it comes along.
    ModuleMoveUtil.followSides(frame, before, axis === 'x' ? ['top', 'bottom'] : ['left', 'right']);
  }

  /**
   * @param cornersOnly the length was measured between the corners, without what arched sides stand out beyond them
   * @returns by how much the frame has grown
   */
  private scaleVertices(low: number, high: number, cornersOnly: boolean): number {
    const { area, axis, dis } = this;
    const fixed = this.direction === 'right' ? low : high;
    const vertexes = AreaUtil.retrieveAllVertices(area).map((vertex) => ({ vertex, away: vertex[axis] - fixed }));
    const arches = archesOf(area).map((arch) => ({ arch, height: arch.arcHeight }));
    const scaleTo = (length: number): void => {
      const factor = Math.max(length, SMALLEST) / (high - low);
      for (const { away, vertex } of vertexes) vertex[axis] = fixed + factor * away;
      for (const { arch, height } of arches) {
        setHeight(arch, height);
        arch.calculateArcCenter();
      }
    };
    const old = this.outline();
    let length = cornersOnly ? dis : dis - (low - old[0] + old[1] - high);
    scaleTo(length);
    // A slanting arch stands out in another way at another size.
    for (let i = 0; i < TRIES && !cornersOnly; i++) {
      const [near, far] = this.outline();
      if (MathUtil.equal(far - near, dis, 2)) break;
      length += dis - (far - near);
      scaleTo(length);
    }
    const now = this.outline();
    const stays = this.direction === 'right' ? 0 : 1;
    const off = old[stays] - now[stays];
    if (Math.abs(off) > SAME_PLACE) for (const { vertex } of vertexes) vertex[axis] += off;
    return now[1] - now[0] - (old[1] - old[0]);
  }

  /** The corners of a half disc are on one line: across it, only its arch makes up the size. */
  private scaleArches(): number {
    const { area, axis } = this;
    const old = this.outline();
    const room = area.edges.filter(isArc).map(({ arcHeight, distance }) => distance / 2 / Math.abs(arcHeight));
    const factor = Math.min(this.dis / (old[1] - old[0]), ...room);
    for (const arch of archesOf(area)) {
      setHeight(arch, arch.arcHeight * factor);
      arch.calculateArcCenter();
    }
    const now = this.outline();
    const fixed = this.direction === 'right' ? 0 : 1;
    for (const vertex of AreaUtil.retrieveAllVertices(area)) vertex[axis] += old[fixed] - now[fixed];
    return now[1] - now[0] - (old[1] - old[0]);
  }

  /** Between the outermost corners. */
  private extent(): [number, number] {
    const places = this.area.vertexes.map((vertex) => vertex[this.axis]);
    return [Math.min(...places), Math.max(...places)];
  }

  /** With its arches. */
  private outline(): [number, number] {
    const { left, top, right, bottom } = Shape2DUtil.bounds(this.area.shape);
    return this.axis === 'x' ? [left, right] : [top, bottom];
  }

  /** All that is joined to the moved side goes along; walls across it grow with the frame. */
  private moveNeighbours(growth: number): void {
    const { axis, direction, frame } = this;
    const { leftWall, topWall, rightWall, bottomWall } = frame;
    const walls = [leftWall, topWall, rightWall, bottomWall];
    const [near, far] = axis === 'x' ? [DockUtil.LEFT, DockUtil.RIGHT] : [DockUtil.TOP, DockUtil.BOTTOM];
    const [side, distance] = direction === 'right' ? [far, growth] : [near, -growth];
    ModuleMoveUtil.moveBeyond(frame, side, axis, distance);
    if (walls[side]) ModuleMoveUtil.moveWall(walls[side], axis, distance);
    for (const across of [(side + 1) % 4, (side + 3) % 4])
      if (walls[across]?.autoSuit) ModuleMoveUtil.stretchWall(walls[across], side, distance);
  }

  // --- a line of vertices ---

  private moveLine(): void {
    const moving = AreaUtil.retrieveAllVertices(this.area).filter((vertex) => this.moves(vertex));
    if (!moving.length) throw new RefusedError('没有找到要修改的对象');
    const before = this.frame.bounds!.clone();
    this.changeVertices(moving);
    if (!this.fits(moving)) throw new RefusedError('尺寸超出了限制范围！');
    ModuleMoveUtil.followSides(this.frame, before); // a gable may have come out beyond the eaves
  }

  private moves(vertex: VertexData): boolean {
    const { axis, stretch } = this;
    return EdgeLapUtil.movesAlong(vertex, vertex.hostEdge, axis, stretch!.pos) && (axis === 'y' || vertex.showInRuler);
  }

  private changeVertices(moving: readonly VertexData[]): void {
    const { axis } = this;
    const aim = this.limit(this.stretch!.min + this.dis, this.findObstacles(moving));
    const old = moving.map(({ x, y }) => ({ x, y }));
    for (const vertex of moving) vertex[axis] = aim;
    moving.forEach((vertex, i) => LapSlideUtil.slide(vertex, axis, old[i]![axis === 'x' ? 'y' : 'x']));
    if (axis === 'x') this.spaceLeaves(moving);
  }

  /** Where the lines through the vertices, along the axis, meet the edges of the areas beside them. */
  private findObstacles(moving: readonly VertexData[]): number[] {
    const { axis } = this;
    return moving.flatMap((vertex) => {
      const line = axis === 'x' ? new Line2D(0, 1, -vertex.y) : new Line2D(1, 0, -vertex.x);
      return (AreaUtil.retrieveAreasByVertex(vertex) ?? [])
        .flatMap(({ edges }) => edges)
        .filter((edge) => edge.p1 !== vertex && edge.p2 !== vertex)
        .flatMap((edge) => meet(edge, line))
        .map((hit) => hit[axis]);
    });
  }

  /** Keeps a distance from the nearest edges on both sides. Without one beyond, there is no limit. */
  private limit(place: number, obstacles: readonly number[]): number {
    // To 2 digits, a length of 430 from a corner at 9899.275 would be shown as 430.01.
    const aim = MathUtil.float(place, PLACE);
    const { pos } = this.stretch!;
    const beyond = obstacles.filter((obstacle) => obstacle > pos + SAME_PLACE);
    if (!beyond.length) return aim;
    const upper = Math.min(...beyond);
    const lower = Math.max(0, ...obstacles.filter((obstacle) => obstacle < pos - SAME_PLACE));
    const low = Math.min(lower + GAP, upper);
    const high = Math.max(upper - GAP, low);
    if (aim >= low && aim <= high) return aim;
    CVPrompt.show(ADJUSTED);
    return MathUtil.clamp(aim, low, high);
  }

  /** Leaves whose sashes share their width equally go on doing so. */
  private spaceLeaves(moving: readonly VertexData[]): void {
    for (const area of new Set(moving.flatMap((vertex) => AreaUtil.retrieveAreasByVertex(vertex) ?? []))) {
      const leaf = AreaUtil.isRectangle(area) ? PartUtil.retrieveLeafByArea(area) : null;
      if (leaf?.optimizeEnabled && leaf.numSplits > 1) AreaSplitUtil.updateDivideLeaf(leaf);
    }
  }
}

function meet(edge: EdgeData, line: Line2D): PointLike[] {
  if (isArc(edge)) return Arc2DUtil.intersectLine(edge.geom, line, DesignConsts.ACCURACY) ?? [];
  const hit = edge.p1 && edge.p2 && Line2DUtil.intersectSegment(line, edge.p1, edge.p2, DesignConsts.ACCURACY);
  return hit ? [hit] : [];
}

/** Arched bars and mullions of a frame, and arched pieces of mullions. */
function archesOf(area: AreaData): EdgeArcData[] {
  return EdgeUtil.retrieveEdgesInArea(area, { deep: false }).filter(isArc);
}

/**
 * Puts a mullion's end that is nearly on its arch exactly there, along the mullion. A piece of arch between it and a
 * corner can be so short that a gap of less than 1 mm leaves the opening beside it without a closed outline.
 */
function returnToArch(end: VertexData): void {
  const arch = end.lapEdge?.superEdge;
  if (!isArc(arch) || !end.hostEdge || !EdgeLapUtil.isOnBar(end)) return;
  const hits = Arc2DUtil.intersectLine(arch.geom as Arc2D, end.hostEdge.chord) ?? [];
  const [place] = hits.sort((a, b) => Point.distance(a, end) - Point.distance(b, end));
  if (place) [end.x, end.y] = [place.x, place.y];
}

/** Arches keep their height, but none is more than a semicircle. */
function setHeight(arch: EdgeArcData, height: number): void {
  const most = arch.distance / 2;
  arch.arcHeight = MathUtil.clamp(height, -most, most);
}
