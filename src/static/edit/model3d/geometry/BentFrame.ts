import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix4, type Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { type Vector3Like, Vector3 } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import type { ArcInfo, PartLayout } from './ModelPart';
import { type Bend, type CutPlane, type Cuts, SweepUtil } from './SweepUtil';

/** Smaller parts of a length count as none, in mm. */
const SMALL = 1e-6;

/**
 * A frame that is bent in plan, such as that of a bay window with a curved front. Its parts are calculated on the flat
 * sheet and laid along the arc here: their x becomes a turn about the arc's upright axis.
 */
export class BentFrame {
  /** The arc's centre, in the frame's coordinates. */
  readonly origin: Vector3;
  readonly halfAngle: number;
  /** Turn for one mm of the sheet, in radians. */
  readonly ratioAngle: number;

  /**
   * @param length of the sheet
   * @param offsetY moves all parts across the wall
   */
  constructor(
    readonly arc: ArcInfo,
    length: number,
    private readonly offsetY = 0,
  ) {
    const { angle, chordHeight, chordLength, radius } = arc;
    this.origin = new Vector3(0.5 * chordLength, chordHeight - radius, 0);
    this.halfAngle = 0.5 * angle;
    this.ratioAngle = angle / length;
  }

  /** Turns by a length along the sheet, about the axis at height z. */
  turn(matrix: Matrix4Like, length: number, z = 0): void {
    Matrix4Helper.appendRotationZ(matrix, -length * this.ratioAngle, { ...this.origin, z });
  }

  /** Where a part begins on the arc. */
  place(layout: PartLayout, turnsOfItsOwn: readonly ('X' | 'Y' | 'Z')[] = []): Matrix4 {
    const { x = 0, y = 0, z = 0 } = layout;
    const start = new Matrix4();
    Matrix4Helper.appendTranslation(start, 0, this.offsetY, 0);
    for (const axis of turnsOfItsOwn) {
      const degrees = layout[`rotation${axis}`];
      if (degrees) Matrix4Helper[`appendRotation${axis}`](start, MathUtil.angleToRadian(degrees));
    }
    Matrix4Helper.appendTranslation(start, 0, y, z);
    Matrix4Helper.appendRotationZ(start, this.halfAngle);
    this.turn(start, x, z);
    return start;
  }

  /** How a bar follows the arc, and the planes at its ends laid along it. */
  follow(layout: PartLayout, cuts: Cuts): { bend: Bend; cuts: Cuts } {
    const { length = 0, rotationY = 0, z = 0 } = layout;
    const slope = MathUtil.angleToRadian(rotationY);
    const split = (distance: number): [level: number, upright: number] => {
      const parts = [distance * Math.sin(slope), distance * Math.cos(slope)];
      return parts.map((part) => (Math.abs(part) < SMALL ? 0 : part)) as [number, number];
    };
    const startMatrix = this.place(layout, ['Y']);
    const [level, upright] = split(length);
    const numSegment = SweepUtil.countSteps(level);
    const sweepMatrix = new Matrix4();
    this.turn(sweepMatrix, level / numSegment, z);

    const lay = (cut: CutPlane | null): CutPlane | null => {
      if (!cut) return null;
      const [along, rise] = split(cut.point.z);
      const matrix = new Matrix4(startMatrix.elements.slice());
      if (along) this.turn(matrix, along, z);
      if (rise) Matrix4Helper.appendTranslation(matrix, 0, 0, rise);
      const point = Matrix4Helper.transformVector(matrix, new Vector3(cut.point.x, cut.point.y, 0));
      return { point, normal: turned(matrix, cut.normal) };
    };
    return {
      bend: { numSegment, startMatrix, sweepMatrix, sweepOffsetZ: upright / numSegment },
      cuts: [lay(cuts[0]), lay(cuts[1])],
    };
  }
}

/** Directions aren't moved. */
export function turned(matrix: Matrix4Like, direction: Vector3Like): Vector3 {
  const origin = Matrix4Helper.transformVector(matrix, new Vector3());
  return Vector3DHelper.subtract(Matrix4Helper.transformVector(matrix, Vector3.from(direction)), origin);
}
