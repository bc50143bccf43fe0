import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import { SAME_PLACE } from '@edit/document/graph/EdgeLapUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { WallData } from '@edit/document/walls/WallData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { DockUtil } from './DockUtil';

/** As `DockUtil` counts them. */
export const SIDES = ['left', 'top', 'right', 'bottom'] as const;
type Side = (typeof SIDES)[number];

/** Moves frames and corner posts with the walls around them. Distances in mm. */
export class ModuleMoveUtil extends NoInstance {
  /** Moves a neighbour of a module, and all that hangs together with it on that side. */
  static moveBeyond(module: Module, side: number, axis: Axis, distance: number): void {
    const neighbour = DockUtil.getNeighbour(module, side);
    for (const part of ProjectUtil.getLinkedParts(neighbour, module))
      if (isPart(part, PartCode.FRAME, PartCode.CORNER)) ModuleMoveUtil.move(part, axis, distance);
  }

  /**
   * Lets all that stands at a frame come along with its sides, when an arch or a corner has moved these.
   * @param before what the frame covered
   */
  static followSides(frame: PartFrameData, before: Rectangle, sides: readonly Side[] = SIDES): void {
    const now = frame.bounds!;
    for (const side of sides) {
      const distance = now[side] - before[side];
      if (Math.abs(distance) < SAME_PLACE) continue;
      const axis = side === 'left' || side === 'right' ? 'x' : 'y';
      ModuleMoveUtil.moveBeyond(frame, SIDES.indexOf(side), axis, distance);
      const wall = frame[`${side}Wall`];
      if (wall) ModuleMoveUtil.moveWall(wall, axis, distance);
    }
  }

  /** Moves a frame with its walls, the main one also with the wall under the frames, or a corner post with its label. */
  static move(part: Module, axis: Axis, distance: number): void {
    for (const vertex of ModuleMoveUtil.vertexesOf(part)) vertex[axis] += distance;
    if (!isPart(part, PartCode.FRAME)) return moveLabel(part, axis, distance);
    const { leftWall, topWall, rightWall, bottomWall, bgWall } = part;
    for (const wall of [leftWall, topWall, rightWall, bottomWall, bgWall])
      if (wall) ModuleMoveUtil.moveWall(wall, axis, distance);
    const ground = part.main && OpenPlan.data?.frameWall;
    if (ground) ModuleMoveUtil.moveWall(ground, axis, distance);
  }

  /** All vertices that belong to the module. */
  static vertexesOf(part: Module): VertexData[] {
    if (isPart(part, PartCode.FRAME)) return part.area ? AreaUtil.retrieveAllVertices(part.area) : [];
    const { p1, p2 } = part.edge ?? {};
    return [p1, p2].filter((vertex) => vertex != null);
  }

  static moveWall(wall: WallData, axis: Axis, distance: number): void {
    const [start, end] = axis === 'x' ? (['left', 'right'] as const) : (['top', 'bottom'] as const);
    wall[start] += distance;
    wall[end] += distance;
    if (axis === 'y' && wall.type === WallType.FRAME) wall.realBottom += distance;
  }

  /** Moves one side of a wall. @param side as `DockUtil` counts them */
  static stretchWall(wall: WallData, side: number, distance: number): void {
    wall[SIDES[side]!] += distance;
  }
}

function moveLabel(post: PartCornerData, axis: Axis, distance: number): void {
  const label = OpenPlan.data?.cornerTexts.find('cornerID', post.id)[0];
  if (label) label[axis] += distance;
}
