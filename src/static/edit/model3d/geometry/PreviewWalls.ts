/*
 * Turns the walls of a plan into outlines with a thickness and hangs them on the model. Walls
 * rigged to a frame become rectangles in that frame's own coordinates and carry its layout. Free
 * walls and the sill are measured from the lower left corner of the main frame, then united into
 * shapes with the holes cut out. The plan's y points down, so both ways subtract y from a bottom
 * edge.
 */
import { WallType } from '@edit/codes/WallType';
import { PlanOutlines } from '@edit/document/plan/PlanOutlines';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { WallData } from '@edit/document/walls/WallData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3 } from '@edit/geometry/space/Vector3';
import { USUAL_WALL } from './balconyOutline';
import { BarUtil } from './BarUtil';
import { type DesignModel, listOf, type ModelPart, type ModelWall } from './ModelPart';
import { PolygonClipUtil, type WallShape } from './PolygonClipUtil';

type Wall = Pick<WallData, 'left' | 'top' | 'right' | 'bottom'>;

/** On the right of its frame. */
const RIGHT = 2;

/** The walls around a design, as the 3D model has them: mm, with y pointing up. */
export class PreviewWalls extends NoInstance {
  /** @param offset of the sketch's coordinates from those that the site was measured in */
  static add(model: DesignModel, plan: ProjectData, offset: PointLike): void {
    // Emptied before the first return, so a plan without a main frame area doesn't keep the walls
    // of an earlier call.
    model.walls = [];
    model.rigupWalls = [];
    if (!plan.mainFrame?.area) return;
    const walls = plan.walls.toArray();
    const create = (shape: WallShape, id = UIDUtil.generate()): ModelWall => {
      // A thickness of 0 falls back to the usual one too.
      return { id, code: 'wall', material: '0', width: plan.holeThickness || USUAL_WALL, shape };
    };
    for (const wall of walls.filter(({ type }) => type === WallType.RIGUP)) {
      const { frame, frameID } = wall;
      const host = listOf(model.parts).find(({ id }) => id === frameID);
      if (!host || !frame?.area) continue;
      const { bottom, left } = frame.area.bounds;
      const outline = corners(wall, (x, y) => new Point(x - left, bottom - y));
      model.rigupWalls.push({ ...create({ outside: [outline], inside: [] }, wall.id), layout: placeOf(host, wall) });
    }

    const free: Wall[] = [...walls.filter(({ type }) => type === WallType.FREE), ...sillOf(plan)];
    if (!free.length) return;
    const { bounds } = plan.mainFrame.area;
    // With bounds.left 500 and offset.x 100, left is 400: a wall at 300 lands at 300 - 100 - 400 =
    // -200. Hole contours come without the offset, so they subtract left alone.
    const [left, bottom] = [bounds.left - offset.x, bounds.bottom - offset.y];
    const outlines = free.map((wall) =>
      corners(wall, (x, y) => new Point(x - offset.x - left, bottom - (y - offset.y))),
    );
    const holes = PlanOutlines.getHolesContour(plan).map((ring) =>
      ring.map(({ X, Y }) => new Point(X - left, bottom - Y)),
    );
    // Passing create itself to map would make the index the id.
    model.walls = PolygonClipUtil.complexPolygon(outlines, holes).map((shape) => create(shape));
  }
}

/** Of the sill, a line of an order has the stretch below its frames. */
function sillOf({ frameWall, hosts, sillHeight, sillWidth }: ProjectData): Wall[] {
  if (!(sillWidth > 0 && sillHeight > 0)) return [];
  const boxes = hosts.flatMap(({ bounds }) => bounds ?? []);
  if (!boxes.length) return [frameWall];
  const { bottom, top } = frameWall;
  // From the leftmost box to the rightmost, gaps included, but within frameWall: boxes at 500 to
  // 1200 and 1500 to 2500 give 500 to 2500.
  const left = Math.max(frameWall.left, Math.min(...boxes.map((box) => box.left)));
  const right = Math.min(frameWall.right, Math.max(...boxes.map((box) => box.right)));
  return left < right ? [{ left, top, right, bottom }] : [];
}

function corners({ left, top, right, bottom }: Wall, place: (x: number, y: number) => Point): Point[] {
  return [place(left, top), place(right, top), place(right, bottom), place(left, bottom)];
}

/** A wall stands in the coordinates of its frame; on the right of a bent one it moves to where the arc ends. */
function placeOf({ arcInfo, contour, layout = {} }: ModelPart, { position }: WallData): ModelWall['layout'] {
  const { x = 0, y = 0, z = 0, rotationX = 0, rotationY = 0, rotationZ = 0 } = layout;
  // With a contour 2000 long and a chord of 1800, the wall moves by -200 along the frame's x.
  const move = new Vector3(arcInfo && position === RIGHT ? arcInfo.chordLength - (contour?.length ?? 0) : 0);
  // Only the rotations go in, since the frame's position is added below.
  const turned = Matrix4Helper.transformVector(BarUtil.layoutMatrix({ rotationX, rotationY, rotationZ }), move);
  return { x: x + turned.x, y: y + turned.y, z: z + turned.z, rotationX, rotationY, rotationZ };
}
