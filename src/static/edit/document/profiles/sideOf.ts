import type { PointLike } from '@edit/geometry/plane/Point';
import type { EdgeData } from '../graph/EdgeData';
import { EdgeUtil } from '../graph/EdgeUtil';
import { inward } from './inPlan';

/** Which side of an edge a point lies on: 1 for the inside of a frame's sides, whichever coordinates the plan is in. */
export const sideOf = (edge: EdgeData, point: PointLike): number =>
  EdgeUtil.side(edge, point) * -Math.sign(inward(edge)) + 0;
