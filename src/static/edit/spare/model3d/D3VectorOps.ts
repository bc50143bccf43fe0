import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';

/** What the 3D code shares of vector arithmetic. */
export class D3VectorOps {
  static readonly distance = Vector3DHelper.distance;
  /** A transformed copy. */
  static readonly transformVector = Matrix4Helper.transformVector;
}
