/*
 * Holds an ellipse as its centre, the ends of both semi-axes and their lengths, on top of the
 * plane it lies in. Parsing and transforming go through resolveEllipse, which checks the axes and
 * sets all of this state in one go. The two size setters instead change one axis end and its
 * length, and leave the plane alone.
 */
import {
  ArgumentEllipseAxisZeroError,
  ArgumentEllispeUnverticalError,
  ArgumentNumError,
} from '@edit/framework/errors/errors';
import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';
import { Plane3D } from './Plane3D';

const { add, crossProduct, dotProduct, subtract } = Vector3DHelper;

/** An ellipse in its plane, whose normal follows the turn from the first semi-axis to the second. */
export class Ellipse3D extends Plane3D {
  declare protected __center: Vector3;
  /** The ends of the semi-axes. */
  declare protected __vertexA: Vector3;
  declare protected __vertexB: Vector3;
  declare protected __a: number;
  declare protected __b: number;

  /** Nothing: semi-axes of 2 and 1 along x and y. Or the centre and both semi-axes as seen from it. */
  override parse(...args: any[]): void {
    const [center, axisA, axisB] = args;
    if (args.length === 0) this.resolveEllipse(new Vector3(), { x: 2, y: 0, z: 0 }, Vector3DHelper.Y_AXIS);
    else if (args.length === 3) this.resolveEllipse(center, axisA, axisB);
    else throw new ArgumentNumError(0, 3);
  }

  /**
   * The axes are offsets from the centre, not points. They are checked before anything is stored,
   * so a pair that isn't perpendicular throws and leaves the ellipse as it was.
   */
  resolveEllipse(center: Vector3Like, axisA: Vector3Like, axisB: Vector3Like): void {
    if (!MathUtil.isZero(dotProduct(axisA, axisB), MathConsts.ACCURACY_DOUBLE))
      throw new ArgumentEllispeUnverticalError();
    // Swapping the two axes turns the normal round, since the cross product changes its sign.
    this.resolveDotNo(center, Vector3DUtil.direction(crossProduct(axisA, axisB)));
    this.__center = Vector3.from(center);
    this.__vertexA = add(center, axisA);
    this.__vertexB = add(center, axisB);
    this.__a = Math.hypot(axisA.x, axisA.y, axisA.z);
    this.__b = Math.hypot(axisB.x, axisB.y, axisB.z);
  }

  get vertexA(): Vector3 {
    return Vector3.from(this.__vertexA);
  }

  get vertexB(): Vector3 {
    return Vector3.from(this.__vertexB);
  }

  get a(): number {
    return this.__a;
  }
  set a(value: number) {
    // A length of 0 would put the axis end on the centre, and the next resize would divide by it.
    if (value === 0) throw new ArgumentEllipseAxisZeroError();
    // Slides the end along the line from the centre: going from 2 to 3 gives the ratio 1.5, which
    // takes (2, 0, 0) about the origin to (3, 0, 0).
    this.__vertexA = Vector3DUtil.interpolate(this.__vertexA, this.__center, value / this.__a);
    this.__a = value;
  }

  get b(): number {
    return this.__b;
  }
  set b(value: number) {
    if (value === 0) throw new ArgumentEllipseAxisZeroError();
    this.__vertexB = Vector3DUtil.interpolate(this.__vertexB, this.__center, value / this.__b);
    this.__b = value;
  }

  override cloneAttributes(target: this): this {
    target.__center = Vector3.from(this.__center);
    target.__vertexA = this.vertexA;
    target.__vertexB = this.vertexB;
    target.__a = this.__a;
    target.__b = this.__b;
    return super.cloneAttributes(target);
  }

  override h5transform(matrix: Matrix4Like): void {
    const moved = (p: Vector3): Vector3 => Matrix4LiteHelper.transformVector(matrix, p);
    const center = moved(this.__center);
    // Taking the moved centre off again cancels any translation. A matrix that spoils the right
    // angle between the semi-axes makes resolveEllipse throw.
    this.resolveEllipse(center, subtract(moved(this.__vertexA), center), subtract(moved(this.__vertexB), center));
  }
}
