import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { asPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ErrorConsts } from '@edit/framework/errors/ErrorConsts';
import { ArgumentShapeNotCloseError } from '@edit/framework/errors/errors';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ElevationArcChangeCommand } from '../frames/ElevationArcChangeCommand';
import { LeafAddCommand } from '../leaves/LeafAddCommand';
import { LeafDelCommand } from '../leaves/LeafDelCommand';
import { LightChoices } from '../leaves/LightChoices';
import { AreaSplitUtil } from './AreaSplitUtil';
import { StickBuildUtil, type StickLine } from './StickBuildUtil';

/** What a fixed light was made of. */
interface Light {
  readonly design: SchemeLeafData;
  readonly choices: LightChoices;
}

/** Divides an opening of a frame with a mullion. A fixed light in it goes on in both pieces. */
export class StickAddCommand extends DWCommand {
  /** The new mullion, once the command has run. */
  stick: PartStickData | null = null;
  private readonly points: readonly PointLike[];

  /**
   * @param area undivided, with nothing in it but perhaps a fixed light
   * @param points from one side of the area to another, in mm on the sketch
   * @param code of its edge; a polyline needs `EdgeCode.COMPLEX`
   * @param updateView false when the caller has the design drawn anew
   * @param arcHeight of an arch, in mm over its chord; 0 for the usual one
   * @param groupLabel of mullions that keep the openings between them equal; none for that of a neighbour
   */
  constructor(
    readonly scheme: SchemeStickData,
    readonly area: AreaData,
    points: readonly PointLike[],
    readonly code: number = EdgeCode.LINE,
    readonly updateView = true,
    readonly arcHeight = 0,
    readonly groupLabel = '',
  ) {
    super();
    this.points = points.map(({ x, y }) => ({ x, y })); // tools go on using theirs
  }

  override get available(): boolean {
    return this.scheme.part !== null && StickAddCommand.isDivisible(this.area);
  }

  /** Sashes that open aren't cut in two. */
  static isDivisible(area: AreaData): boolean {
    if (!area.home || !area.frame) return false;
    const leaf = PartUtil.retrieveLeafByArea(area);
    return leaf ? leaf.type === LeafType.BRIGHT : !area.numChildren;
  }

  override processExecute(): void {
    const { area, config, logics } = this;
    const frame = area.frame!;
    const top = area.superArea;
    const light = this.delbright();

    const points = StickBuildUtil.checkReverse(this.points, top.shape);
    const stick = (this.stick = asPart(
      PartUtil.createData(this.scheme.part!, true, points.length - 1),
      PartCode.STICK,
    ));
    const line = StickBuildUtil.createLine(stick, points, this.code, this.arcHeight);
    line.edge.area = top;
    stick.edge = line.edge;
    stick.bale = StaticsUtil.createNumber('T');
    stick.equipartitionGroup = this.groupLabel || this.getEquipartitionGroupName(line.edge);
    stick.parent = frame;
    this.join(stick, line, points);
    PartUtil.createView(stick);

    const openings = this.split(line, top);
    for (const vertex of line.vertexes) VertexUtil.registData(vertex);
    EdgeUtil.registData(line.edge);
    top.splits = [...top.splits, line.edge];
    for (const opening of openings) AreaUtil.registData(opening, { vertices: false });
    PartUtil.registData(stick);

    if (light) this.addbright(light, openings);
    if (frame.arcInfo && FrameUtil.checkSpecialFrame(frame.area!))
      new ElevationArcChangeCommand(frame, frame.arcInfo, null).execute();
    StaticsUtil.restoreNumber(config.project.data!);
    logics.select.disselect();
    if (this.updateView) logics.project.updateDesign();
  }

  /** Takes a fixed light out of the area, and answers what it was made of. */
  private delbright(): Light | null {
    const leaf = PartUtil.retrieveLeafByArea(this.area);
    if (leaf?.type !== LeafType.BRIGHT) return null;
    const light = { design: leaf.scheme as SchemeLeafData, choices: new LightChoices(leaf) };
    new LeafDelCommand(leaf, false).execute();
    return leaf.scheme && light;
  }

  /** Fixed lights for the new openings: of the former design where it has as many sides, else one for any outline. */
  private addbright({ choices, design: light }: Light, openings: readonly AreaData[]): void {
    const { brights = [] } = light.product ?? {};
    const free = brights.findLast(({ part }) => part?.shape === 'free');
    for (const opening of openings) {
      const scheme = opening.edges.length === light.numEdges ? light : free;
      if (!scheme) continue;
      const adding = new LeafAddCommand(scheme, opening, false);
      adding.execute();
      choices.giveTo(adding.leaf!);
    }
  }

  /** Beside a mullion that belongs to a group, a parallel one joins it. */
  private getEquipartitionGroupName(edge: EdgeData): string {
    const { area } = this;
    if (edge.code !== EdgeCode.LINE || edge.direction === 'oblique' || !AreaUtil.isRectangle(area)) return '';
    const [left, top, right, bottom] = area.edges;
    for (const side of edge.direction === 'horizontal' ? [top, bottom] : [left, right]) {
      const neighbour = PartUtil.retrieveStickByEdge(side!);
      if (neighbour?.edge && AreaUtil.findSideAreasByStickEdge(neighbour.edge).length === 2)
        return neighbour.equipartitionGroup;
    }
    return '';
  }

  private join(stick: PartStickData, line: StickLine, points: readonly PointLike[]): void {
    const { segments, vertexes } = line;
    const [start, end] = [
      this.findLapEdge(points[0]!, points[1]!),
      this.findLapEdge(points.at(-1)!, points.at(-2)!),
    ] as const;
    assign(vertexes[0]!, { hostEdge: segments[0], lapEdge: start });
    assign(vertexes.at(-1)!, { hostEdge: segments.at(-1), lapEdge: end });
    StickBuildUtil.joinBars(stick, line, start, end);
  }

  /** What the mullion ends on. At a corner of the area, one of the two sides carries it. */
  private findLapEdge(end: PointLike, next: PointLike): EdgeData | null {
    const found = AreaUtil.findEdgeByPoint(this.area, end);
    return found && 'p1' in found ? found : StickUtil.getLapEdge(end, next, this.area);
  }

  /** Cuts the area in two. Each side of the new ones lies on a bar of the frame or on a mullion. */
  private split({ edge, segments }: StickLine, top: AreaData): AreaSubData[] {
    const { area } = this;
    const { shape } = area;
    const isInside = ({ code, lineCenter }: EdgeData): boolean =>
      code === EdgeCode.ARC || Shape2DUtil.nexusPoint(shape, lineCenter, DesignConsts.ACCURACY) === 1;
    // On a bar, or past a corner that points inward, it would divide nothing.
    if (!segments.every(isInside)) throw new RefusedError(ErrorConsts.SHAPE_SPLIT_POLYLINE_POINT_OUT_OF_SHAPE);
    const bars = [...area.edges.map((side) => side.superEdge), ...segments];
    const openings = this.cut(edge);
    if (area !== top) AreaUtil.removeData(area, { vertices: false });
    for (const opening of openings) {
      opening.parent = top;
      for (const side of opening.edges) {
        side.parent = EdgeUtil.findConcidence(side, bars);
        if (!side.parent) throw new RefusedError('没有找到父级棱');
      }
    }
    return openings;
  }

  private cut(edge: EdgeData): AreaSubData[] {
    const { area } = this;
    try {
      if (!isArc(edge)) return AreaSplitUtil.splitData(area, edge);
      return AreaSplitUtil.splitData2(area, StickBuildUtil.createArcPath(edge), edge.arcCenter!);
    } catch (error) {
      // In stored plans mullions may end a trace off an arch. Right beside one, what is left of it is too short to meet.
      if (error instanceof ArgumentShapeNotCloseError) throw new RefusedError('尺寸超出了限制范围！');
      throw error;
    }
  }
}
