import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { across, RulerLevels, type Axis } from './RulerLevels';

export type RulerSettings = Pick<DWConfig, 'reverseRuler' | 'equipartitionRuler'>;

/** A frame as its rulers along one axis see it. */
export class FrameSpace {
  readonly other: Axis;
  readonly bounds: Rectangle;
  readonly centre: Point;
  readonly join: 0 | 1 | 2;
  /** Whether others stand on both sides across the axis, where its sizes would lie on them. */
  readonly isJoined: boolean;

  /**
   * @param frame one that has an area
   * @param taken letters of its sides at which others stand, as `RulerNeighbours` finds them
   */
  constructor(
    readonly frame: PartFrameData,
    readonly axis: Axis,
    readonly settings: RulerSettings,
    taken = '',
  ) {
    this.other = across(axis);
    this.bounds = frame.bounds!;
    this.centre = RectangleUtil.getCenter(this.bounds);
    this.join = RulerLevels.getRigupType(taken, axis);
    this.isJoined = !this.join && taken.includes(axis === 'x' ? 't' : 'l');
  }

  /** Whether what lies at a place across the axis is measured below or right of the frame. */
  isFar(place: number, otherwise = place > this.centre[this.other]): boolean {
    return this.join ? this.join === 1 : otherwise;
  }

  /** Such edges have no size along the axis. */
  isAcross(edge: EdgeData): boolean {
    return edge.direction === (this.axis === 'x' ? 'vertical' : 'horizontal');
  }

  equal(a: number, b: number): boolean {
    return MathUtil.equal(a, b, DesignConsts.ACCURACY);
  }
}
