/*
 * Keeps a circle as an ellipse whose semi-axes have the same length. Its input forms and its size
 * setters end in resolveCircle, which scales two directions to the radius and passes them to
 * resolveEllipse, so that centre, axis ends, lengths and normal are rebuilt together.
 */
import { ArgumentNumError } from '@edit/framework/errors/errors';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Ellipse3D } from './Ellipse3D';

const { X_AXIS, Y_AXIS, subtract } = Vector3DHelper;

export class Circle3D extends Ellipse3D {
  /** Nothing: radius 1 about the origin, in the xy plane. Or (centre, radius, and two perpendicular directions). */
  override parse(...args: any[]): void {
    const [center, r, dirA, dirB] = args;
    if (args.length === 0) this.resolveCircle(new Vector3(), 1, X_AXIS, Y_AXIS);
    else if (args.length === 4) this.resolveCircle(center, r, dirA, dirB);
    else throw new ArgumentNumError(0, 3);
  }

  /**
   * Only the directions of dirA and dirB count: (3, 0, 0) with r 2 gives the semi-axis (2, 0, 0).
   */
  resolveCircle(center: Vector3Like, r: number, dirA: Vector3Like, dirB: Vector3Like): void {
    const [axisA, axisB] = [Vector3DUtil.direction(dirA), Vector3DUtil.direction(dirB)];
    Vector3DHelper.scaleBy(axisA, r);
    Vector3DHelper.scaleBy(axisB, r);
    this.resolveEllipse(center, axisA, axisB);
  }

  get center(): Vector3 {
    return Vector3.from(this.__center);
  }

  get r(): number {
    return this.__a;
  }
  set r(value: number) {
    if (value === this.__a) return;
    this.resolveCircle(
      this.__center,
      value,
      subtract(this.__vertexA, this.__center),
      subtract(this.__vertexB, this.__center),
    );
  }

  /**
   * The inherited setters would move one axis end alone, so both semi-axes are routed through the
   * radius.
   */
  override get a(): number {
    return this.r;
  }
  override set a(value: number) {
    this.r = value;
  }

  override get b(): number {
    return this.r;
  }
  override set b(value: number) {
    this.r = value;
  }
}
