import type { PointLike } from '@edit/geometry/plane/Point';
import { Surface } from './Surface';

/** A layer that is only drawn on. */
export class H5Shape extends Surface {
  /** Its lines are one mark: no text stands between them. */
  isMark = false;

  /** It has no coordinates of its own. */
  localToGlobal<T extends PointLike>(point: T): T {
    return point;
  }
}
