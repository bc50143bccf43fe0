/*
 * Builds a corner post from a scheme, works out the two ends of its line, lays an edge between
 * them and enters the post in the plan. A free post is placed by the plan, a joined one by the
 * bounds of the selected part, to which it is docked afterwards. The post has to be created first,
 * because the placement reads its thickness and shape. Label, design update and selection follow
 * once it is registered.
 */
import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { ColorData } from '@edit/catalog/materials/ColorData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { asPart, childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import { DockUtil } from '../frames/DockUtil';
import { CornerPlacement } from './CornerPlacement';

/** With it a post keeps its angle. */
const LOCKED = 1;
const STRAIGHT = 180;

/** Adds a corner post: against a free side of a frame or another post, or on its own. */
export class CornerAddCommand extends DWCommand {
  /** The new post, once the command has run. */
  corner: PartCornerData | null = null;

  /**
   * @param selectedPart what it is joined to
   * @param pos a side of that, `DockUtil.FREE` for a level post or `DockUtil.FREE_VERTICAL` for an upright one
   */
  constructor(
    readonly scheme: SchemeBomCornerData,
    readonly selectedPart: Module | null = null,
    readonly pos: number = DockUtil.FREE,
  ) {
    super();
  }

  /**
   * `processExecute` relies on these checks: it uses the plan, the scheme's part and, for a joined
   * post, the selected part without testing them again.
   */
  override get available(): boolean {
    return this.scheme.part !== null && this.plan !== null && (this.free || this.selectedPart !== null);
  }

  private get free(): boolean {
    return this.pos === DockUtil.FREE || this.pos === DockUtil.FREE_VERTICAL;
  }

  override processExecute(): void {
    const { free, logics, pos, selectedPart } = this;
    const plan = this.plan!;
    const corner = (this.corner = this.create(plan));
    const [from, to] = free ? this.placeFree(corner, plan) : this.placeBeside(corner, selectedPart!);
    this.lay(corner, from, to);
    // Comes after `lay`, so that the post already has its edge and height when it is docked.
    if (!free) DockUtil.join(selectedPart!, pos, corner);
    PartUtil.registData(corner);
    if (plan.hasHostIDs) plan.hostIDs = [...plan.hostIDs, corner.id];
    PartTextUtil.add(PartTextUtil.createCorner(corner));
    logics.project.updateDesign();
    logics.select.select(false, corner);
  }

  override commandEnd(): void {
    super.commandEnd();
    this.logics.navigator.clearSelected();
  }

  private create(plan: ProjectData): PartCornerData {
    const { free, pos, scheme, selectedPart } = this;
    const corner = asPart(PartUtil.createData(scheme.part!), PartCode.CORNER);
    corner.product = this.config.product.data;
    // A post on the left or right side stands upright; one on any other side lies level, unless it
    // is free and vertical.
    const upright = pos === DockUtil.LEFT || pos === DockUtil.RIGHT || pos === DockUtil.FREE_VERTICAL;
    corner.shape = upright ? CornerPlacement.UPRIGHT : CornerPlacement.LEVEL;
    const colors = (free ? plan.mainFrame : selectedPart)?.colors;
    // The ids go into a new record hosted by the post, so painting the post later doesn't write to
    // the colours of the part they came from.
    if (colors) corner.colors = assign(new ColorData({ aID: colors.aID, bID: colors.bID }), { host: corner });
    corner.bale = StaticsUtil.createNumber(StaticsUtil.retrieveBaleLabel(corner)!);
    OrderOptionUtil.createOptions(scheme, corner);
    // The section gets the same `bale` as the post, which is why the number is made before this.
    if (corner.section) assign(corner.section, { bale: corner.bale, colorHost: corner });
    PartUtil.createView(corner);
    return corner;
  }

  private placeFree(corner: PartCornerData, plan: ProjectData): [PointLike, PointLike] {
    const others = plan.corners.filter(({ isFree }) => isFree);
    // The first free post gets index 0 and is the main one; with two already there, the next gets
    // index 2 and is not.
    assign(corner, { isFree: true, index: others.length, main: !others.length });
    return CornerPlacement.free(plan, corner.shape, corner.thickness, DesignConsts.SKETCH_CENTER);
  }

  private placeBeside(corner: PartCornerData, part: Module): [PointLike, PointLike] {
    if (isPart(part, PartCode.FRAME)) corner.belong = part;
    else {
      // A post joined to another post belongs to whatever that one belongs to, not to the post
      // itself.
      corner.belong = part.belong;
      // Post against post, both run straight on.
      if (part.angle !== STRAIGHT) this.straighten(part);
      corner.lock = LOCKED;
      corner.angle = STRAIGHT;
    }
    return CornerPlacement.beside(part.bounds!, this.pos, corner.thickness);
  }

  /**
   * The neighbour was placed for its former angle, so it is seated again, and then its label if it
   * has one.
   */
  private straighten(post: PartCornerData): void {
    post.lock = LOCKED;
    post.angle = STRAIGHT;
    CornerPlacement.seat(post);
    const label = PartTextUtil.getCorner(post);
    if (label) TextPlaceUtil.seatCorner(label);
  }

  private lay(corner: PartCornerData, ...ends: [PointLike, PointLike]): void {
    // The y of the sketch is stored as z of the vertex: the point (100, 200) becomes x 100, z 200.
    const [p1, p2] = ends.map(({ x, y }) => VertexUtil.createData({ x, z: y, type: 'scheme', typeID: corner.id }));
    const edge = assign(EdgeUtil.createData({ code: 0 }), { p1, p2 });
    for (const end of [p1!, p2!]) {
      end.hostEdge = edge;
      VertexUtil.registData(end);
    }
    EdgeUtil.registData(edge);
    corner.edge = edge;
    // The height is the length along the edge, for a level post too.
    corner.height = edge.length;
    for (const bar of childrenOf(corner, PartUtil.SECTIONS)) bar.edge = edge;
  }
}
