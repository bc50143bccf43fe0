import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { compute, type EnginePoint, type Operation } from '@edit/geometry/lib/tooler';
import { MathUtil } from '@edit/geometry/MathUtil';
import { CommanUtil } from '@edit/geometry/plane/CommanUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { PartFrameData } from '../frames/PartFrameData';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil, type Contour } from '../graph/AreaUtil';
import type { EdgeArcData } from '../graph/EdgeArcData';
import { EdgeUtil } from '../graph/EdgeUtil';
import { boundsOf } from './moduleBounds';
import { ModuleMemo } from './ModuleMemo';
import { OpenPlan } from './OpenPlan';
import { PlanChains } from './PlanChains';
import type { Coords, ProjectData } from './ProjectData';

const UNION = 1;
/** Size of the hole in the wall, in mm, while no module says otherwise. */
const DEFAULT_SIZE = 2000;

const acreagesOf = new ModuleMemo(({ acreage, accurateAcreage }: PartFrameData) => ({
  boxed: acreage,
  accurate: accurateAcreage,
}));

/** Coordinates, outlines and sizes of whole plans. */
export abstract class PlanOutlines extends PlanChains {
  // --- coordinates ---

  /** Moves the graph into the coordinates. Plans call it when their mode changes; everybody else uses `withCoords`. */
  static setCoords(plan: ProjectData, coords: Coords = 'a3d'): void {
    const vertexes = plan.vertexes.toArray();
    if (coords === 'a3d') {
      const { x, z } = offsets(plan);
      plan.offsetX = x;
      plan.offsetZ = z;
      for (const vertex of vertexes) {
        vertex.x += x;
        vertex.y = z - vertex.y;
      }
    } else {
      const { offsetX, offsetZ } = plan;
      for (const vertex of vertexes) {
        vertex.x -= offsetX;
        vertex.y = offsetZ - vertex.y;
      }
      plan.offsetX = plan.offsetZ = 0;
    }
    plan.offsetAngle = coords === 'a3d' ? -Math.PI / 2 : Math.PI / 2;
    for (const edge of plan.edges.find('code', String(EdgeCode.ARC)) as readonly EdgeArcData[])
      edge.clockwise = !edge.clockwise;
    EdgeUtil.updateArcsCenter(plan);
  }

  /** Turns points of the 3D mode, in place, into those of the canvas, whatever mode the plan is in. */
  static transform3DVecs(plan: ProjectData, points: PointLike[]): void {
    const { x, z } = offsets(plan);
    for (const point of points) {
      point.x -= x;
      point.y = z - point.y;
    }
  }

  /** The same for one point by the offsets that the plan has. */
  static convertD3D2<T extends PointLike>(plan: ProjectData, point: T): T {
    point.x -= plan.offsetX;
    point.y = plan.offsetZ - point.y;
    return point;
  }

  // --- outlines ---

  /** The area marked as the main one, else the first frame's. */
  static retrieveMainArea(plan: ProjectData): AreaData | null {
    const tops = plan.areas.find('code', String(AreaCode.TOP));
    return tops.find((area) => area.main) ?? tops.find((area) => area.index === 0) ?? null;
  }

  /** @param normalise moves the outline so that its smallest coordinates are 0 */
  static calculateContour(plan: ProjectData, normalise = true): Contour | null {
    return AreaUtil.calculateContour(PlanOutlines.retrieveMainArea(plan), normalise);
  }

  /** What all modules that hang together need of the wall, as outlines of the clipping functions; of a line, its own. */
  static getHolesContour(plan: ProjectData): EnginePoint[][] {
    const { dataOffSetX, dataOffSetY } = DWConfig.instance;
    const { mainFrame, ownModules, registParts } = plan;
    const outlines: PointLike[][] = [];
    const addArea = (area: AreaData | null): void => {
      if (area) outlines.push(CommanUtil.shapeToPointArr(area.shape));
    };
    if (mainFrame && ownModules.includes(mainFrame)) addArea(mainFrame.area);
    for (const module of ownModules) {
      if (!registParts[module.id] || module === mainFrame) continue;
      if (isPart(module, PartCode.FRAME)) addArea(module.area);
      else {
        const box = module.layout.boundBox;
        if (!box) continue;
        const corners = [box.fbl, box.ftl, box.ftr, box.fbr].map(({ x, z }) => new Point(x, z));
        PlanOutlines.transform3DVecs(plan, corners);
        outlines.push(corners);
      }
    }
    const moved = outlines.map((outline) =>
      outline.map(({ x, y }) => ({ x: MathUtil.float(x - dataOffSetX, 1), y: MathUtil.float(y - dataOffSetY, 1) })),
    );
    return moved.length ? PlanOutlines.jsCompute(moved, [[]], UNION) : [];
  }

  /** The same outlines with y growing upward. */
  static calculateHoleContour(plan: ProjectData): Point[][] {
    return PlanOutlines.getHolesContour(plan)
      .filter((outline) => outline.length)
      .map((outline) => outline.map(({ X, Y }) => new Point(X, -Y)));
  }

  static jsCompute(subjects: PointLike[][], clips: PointLike[][], operation: Operation): EnginePoint[][] {
    return compute(subjects, clips, operation) ?? [];
  }

  // --- sizes ---

  /** Sets the size of the hole in the wall from the plan's modules, or from those that a partial plan covers. */
  static calculateSize(plan: ProjectData | null = OpenPlan.data): void {
    if (!plan) return;
    const { hosts } = plan;
    const modules = [...plan.frames, ...plan.corners].filter((module) => PlanOutlines.hostsContains(hosts, module));
    if (!modules.length) return setSize(plan, DEFAULT_SIZE, DEFAULT_SIZE, 4);

    const frames = modules.filter((module) => isPart(module, PartCode.FRAME));
    const corners = modules.filter((module) => isPart(module, PartCode.CORNER));
    if (!frames.length) {
      const corner = corners.length === 1 ? corners[0] : corners.find((each) => each.main);
      if (!corner) return setSize(plan, DEFAULT_SIZE, DEFAULT_SIZE, 0, 0);
      const { height, length } = corner;
      const width = corner.width || length; // a coupling has one face only
      return corner.isFree && corner.shape === 'corner_h'
        ? setSize(plan, height, width, 0, 0)
        : setSize(plan, width, height, 0, 0);
    }
    const rect = union(modules.map(boundsOf));
    plan.minX = rect.left;
    plan.maxX = rect.right;
    const ofCorners = corners
      .filter(({ bom }) => !bom || bom.calcCornerAcreage)
      .reduce((sum, corner) => sum + corner.acreage, 0);
    const acreages = frames.map((frame) => acreagesOf.get(frame));
    const acreage = acreages.reduce((sum, { boxed }) => sum + boxed, ofCorners);
    const accurate = acreages.reduce((sum, each) => sum + each.accurate, ofCorners);
    setSize(plan, rect.width, rect.height, acreage, accurate);
  }

  /** What a casing goes around: the whole hole in the wall, also where the main frame is ordered by itself. */
  static openingOf(plan: ProjectData): { width: number; height: number } {
    const { holeHeight, holeWidth, hosts, mainFrame } = plan;
    if (!mainFrame || !hosts.includes(mainFrame)) return { width: holeWidth, height: holeHeight };
    const { height, width } = union([...plan.frames, ...plan.corners].map(boundsOf));
    return { width: MathUtil.float(width, 2), height: MathUtil.float(height, 2) };
  }

  /** The room that frames and placed corner posts take; without any an empty one in the middle of the sketch. */
  static calculateProjectRect(plan: ProjectData): Rectangle {
    const corners = plan.corners.filter(({ edge }) => edge?.p1 && edge.p2);
    return union([...corners, ...plan.frames].map(boundsOf));
  }

  static calculateProjectMainRect(plan: ProjectData): Rectangle | null {
    return plan.mainFrame?.area?.bounds ?? null;
  }

  /** The middle of the frames whose ids are marked. */
  static calModelCenter(plan: ProjectData, marks: Record<string, unknown>): Point {
    const marked = plan.frames.filter((frame) => marks[frame.id]);
    return marked.length ? RectangleUtil.getCenter(union(marked.map((frame) => frame.bounds))) : new Point();
  }

  static getLinkedBound(parts: readonly { code: string }[]): Rectangle | null {
    const modules = parts.filter((part) => isPart(part, PartCode.FRAME, PartCode.CORNER));
    return modules.length ? union(modules.map(boundsOf)) : null;
  }

  /** Without hosts the plan is whole, and every part belongs to it. */
  static hostsContains(hosts: readonly object[], part: object): boolean {
    return !hosts.length || hosts.includes(part);
  }
}

/** What the main outline has to move by to begin at 0 with y growing upward. Rounded like vertices: no switch drifts. */
function offsets(plan: ProjectData): { x: number; z: number } {
  const points = plan.frameAdded ? PlanOutlines.calculateContour(plan, false)?.points : null;
  if (!points?.length) return { x: 0, z: 0 };
  return {
    x: MathUtil.float(-Math.min(...points.map(({ x }) => x)), 3),
    z: MathUtil.float(Math.max(...points.map(({ z }) => z)), 3),
  };
}

function union(rects: readonly (Readonly<Rectangle> | null)[]): Rectangle {
  const known = rects.filter((rect) => rect !== null);
  if (!known.length) return new Rectangle();
  const left = Math.min(...known.map((rect) => rect.left));
  const top = Math.min(...known.map((rect) => rect.top));
  const right = Math.max(...known.map((rect) => rect.right));
  const bottom = Math.max(...known.map((rect) => rect.bottom));
  return new Rectangle(left, top, right - left, bottom - top);
}

/** @param accurate left as it is when absent */
function setSize(plan: ProjectData, width: number, height: number, acreage: number, accurate?: number): void {
  plan.holeWidth = MathUtil.float(width < 1 ? DEFAULT_SIZE : width, 2);
  plan.holeHeight = MathUtil.float(height < 1 ? DEFAULT_SIZE : height, 2);
  plan.holeAcreage = MathUtil.float(acreage, 4);
  if (accurate !== undefined) plan.holeAccurateAcreage = MathUtil.float(accurate, 4);
}
