import { AbstractError } from '@edit/framework/errors/errors';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Bezier2D } from './Bezier2D';

/** Base of curves between two ends that work out by themselves how they bend. */
export class Curve2D extends Bezier2D {
  /** Such a curve has no control point to set. */
  get ctrl(): null {
    return null;
  }
  set ctrl(_point: PointLike | null) {}

  override addCtrl(_point: PointLike): void {
    throw new AbstractError('addCtrl');
  }

  override getCtrl(_index: number): void {
    throw new AbstractError('getCtrl');
  }

  override modifyCtrl(_point: PointLike, _index: number): void {
    throw new AbstractError('modifyCtrl');
  }

  override removeCtrl(_index: number): void {
    throw new AbstractError('removeCtrl');
  }
}
