import { ArgumentNumError } from '@edit/framework/errors/errors';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Vector3 } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Ellipse3D } from './Ellipse3D';

/**
 * Part of an ellipse. Its angles are those of the circle that the ellipse is stretched from: 0 at the end of the first
 * semi-axis, 90 at that of the second.
 */
export class EllipseArc3D extends Ellipse3D {
  declare private __startDegrees: number;
  declare private __endDegrees: number;

  /** Nothing: the first half of the ellipse without arguments. Or the ellipse and the angles of start and end. */
  override parse(...args: any[]): void {
    if (args.length !== 0 && args.length !== 5) throw new ArgumentNumError(0, 5);
    super.parse(...args.slice(0, 3));
    [this.__startDegrees, this.__endDegrees] = args.length ? [args[3], args[4]] : [0, 180];
  }

  get startDegrees(): number {
    return this.__startDegrees;
  }

  get endDegrees(): number {
    return this.__endDegrees;
  }

  get start(): Vector3 {
    return this.pointAt(this.__startDegrees);
  }

  get end(): Vector3 {
    return this.pointAt(this.__endDegrees);
  }

  private pointAt(degrees: number): Vector3 {
    const angle = MathUtil.angleToRadian(degrees);
    const alongA = Vector3DUtil.interpolate(this.__vertexA, this.__center, Math.cos(angle));
    const alongB = Vector3DUtil.interpolate(this.__vertexB, this.__center, Math.sin(angle));
    return Vector3DHelper.subtract(Vector3DHelper.add(alongA, alongB), this.__center);
  }

  override cloneAttributes(target: this): this {
    target.__startDegrees = this.__startDegrees;
    target.__endDegrees = this.__endDegrees;
    return super.cloneAttributes(target);
  }
}
