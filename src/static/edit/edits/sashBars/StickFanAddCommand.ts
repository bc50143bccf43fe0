import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import type { PartStickFanData } from '@edit/document/sashBars/PartStickFanData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ErrorConsts } from '@edit/framework/errors/ErrorConsts';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ElevationArcChangeCommand } from '../frames/ElevationArcChangeCommand';
import { AreaSplitUtil } from '../mullions/AreaSplitUtil';
import { PaneUtil } from './PaneUtil';
import { StickFanBuildUtil } from './StickFanBuildUtil';

/** Divides the fill of a sash, or one of its panes, with a straight bar. */
export class StickFanAddCommand extends DWCommand {
  /** The new bar, once the command has run. */
  stick: PartStickFanData | null = null;
  private readonly points: readonly [PointLike, PointLike];

  /**
   * @param area undivided: that of the whole fill, or a pane's
   * @param points on the outline of the area, in mm on the sketch
   * @param update false when the caller has the design drawn anew
   */
  constructor(
    readonly scheme: SchemeStickFanData,
    readonly area: AreaStickFanData,
    [from, to]: readonly PointLike[],
    readonly update = true,
  ) {
    super();
    this.points = [new Point(from!.x, from!.y), new Point(to!.x, to!.y)];
  }

  /** Rails divide a fill in another way. */
  override get available(): boolean {
    const { area, scheme } = this;
    return scheme.part !== null && area.home !== undefined && !area.numChildren && !area.fan?.fillRails?.length;
  }

  override processExecute(): void {
    const { area, logics, scheme } = this;
    const { fan } = area;
    const whole = fan?.areaStickFan;
    if (!fan || !whole) throw new RefusedError(ErrorConsts.SHAPE_SPLIT_POLYLINE_POINT_OUT_OF_SHAPE);
    const middle = Point.interpolate(...(this.points as [Point, Point]), 0.5);
    // Along a side it would divide nothing.
    if (Shape2DUtil.nexusPoint(area.shape, middle, DesignConsts.ACCURACY) !== 1)
      throw new RefusedError(ErrorConsts.SHAPE_SPLIT_POLYLINE_POINT_OUT_OF_SHAPE);

    const edge = this.createEdge(whole as AreaStickFanData);
    const ends = [edge.p1!, edge.p2!].map((end, i) => StickFanBuildUtil.findEnd(area, end, i ? 'B' : 'A', scheme));
    this.split(edge, whole as AreaStickFanData, fan);
    this.stick = StickFanBuildUtil.create(scheme, fan, edge, ends);
    PaneUtil.placeName(fan);

    const { frame } = fan;
    if (frame?.arcInfo && !FrameUtil.checkElevationArc(frame.area!))
      new ElevationArcChangeCommand(frame, frame.arcInfo, null).execute();
    logics.select.disselect();
    logics.stickFan.updateAreas();
    if (this.update) logics.project.updateDesign();
  }

  /** The line of the bar, and one along either side of it, as the panes there run. */
  private createEdge(whole: AreaStickFanData): EdgeData {
    const [p1, p2] = this.points.map(({ x, y }) => VertexUtil.createData({ x, z: y, stickFan: true })) as [
      VertexData,
      VertexData,
    ];
    const edge = assign(createLine(), { p1, p2, area: whole });
    edge.edgeLeft = assign(createLine(), { p1: p2, p2: p1, parent: edge });
    edge.edgeRight = assign(createLine(), { p1, p2, parent: edge });
    for (const end of [p1, p2]) VertexUtil.registData(end);
    EdgeUtil.registData(edge);
    return edge;
  }

  private split(edge: EdgeData, whole: AreaStickFanData, fan: PartFanData): void {
    const { area } = this;
    const old = area === whole ? PartUtil.retrieveFillInFan(fan) : PartUtil.retrieveFillInArea(area, fan.track);
    const holders =
      area === whole ? area.edges : area.edges.map(({ parent }) => parent).filter((each) => each !== null);
    const panes = AreaSplitUtil.splitData(area, edge) as AreaStickFanData[];
    if (area !== whole) AreaUtil.removeData(area, { vertices: false });
    for (const pane of panes) {
      pane.parent = whole;
      pane.offsetInStickFan = whole.offsetInStickFan;
      for (const side of pane.edges)
        side.parent = EdgeUtil.findConcidence(side, edge.edgeLeft!, edge.edgeRight!, holders);
      AreaUtil.registData(pane, { vertices: false });
    }
    whole.splits = [...whole.splits, edge];
    StickFanBuildUtil.tellSides(whole);
    if (old) PaneUtil.divide(old, fan, panes);
  }
}

const createLine = (): EdgeData => EdgeUtil.createData({ code: EdgeCode.LINE });
