import { Point } from '@edit/geometry/plane/Point';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import type { BentFrame } from './BentFrame';
import type { ModelWall } from './ModelPart';
import { SweepUtil } from './SweepUtil';

/** How deep the bars of a frame's left side are, in the frame's coordinates. */
export interface Depth {
  readonly minX: number;
  readonly minY: number;
  readonly maxY: number;
}

/** Thickness of walls whose plan doesn't say, in mm. */
export const USUAL_WALL = 120;

/** Floor and ceiling of a balcony that closes a frame which is bent in plan, each with its place in the frame. */
export function balconyWalls(
  bent: BentFrame,
  { length, height }: { length: number; height: number },
  depth: Depth,
  wallThickness: number,
): Omit<ModelWall, 'id'>[] {
  const width = wallThickness || USUAL_WALL;
  const shape = (): ModelWall['shape'] => ({ outside: [balconyOutline(bent, length, depth)], inside: [] });
  return [0, height + width].map((z) => ({
    code: 'wall',
    material: '0',
    width,
    shape: shape(),
    layout: { rotationX: -90, z },
  }));
}

/** Seen from above: along the arc on the outside, and straight back. */
function balconyOutline({ arc, halfAngle, origin }: BentFrame, length: number, { minX, minY, maxY }: Depth): Point[] {
  const steps = SweepUtil.countSteps(length);
  const start = new Matrix4();
  Matrix4Helper.appendRotationZ(start, halfAngle);
  const end = new Matrix4(start.elements.slice());
  Matrix4Helper.appendRotationZ(end, -arc.angle, origin);
  const step = new Matrix4();
  Matrix4Helper.appendRotationZ(step, -arc.angle / steps, origin);

  const inner = new Vector3(minX, minY, 0);
  const outline: Vector3Like[] = [Matrix4Helper.transformVector(start, inner)];
  outline.push(Matrix4Helper.transformVector(start, new Vector3(minX, maxY, 0)));
  for (let i = 0; i < steps; i++) outline.push(Matrix4Helper.transformVector(step, outline.at(-1)!));
  outline.push(Matrix4Helper.transformVector(end, inner));
  return outline.map(({ x, y }) => new Point(x, y));
}
