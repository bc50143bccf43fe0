import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import type { D3SectionData } from './D3SectionData';
import type { ModelPart, PartLayout, PartMember, PartProfile } from './ModelPart';
import type { Cuts } from './SweepUtil';

/** One cross-section of a bar: a combined profile has several. */
export interface BarMember {
  readonly profile: PartProfile;
  /** Places the drawing in the plane of the bar's end. */
  readonly matrix: Matrix4;
  /** A mirrored drawing is swept the other way round. */
  readonly isMirrored: boolean;
}

/** What the entries of bars say about their shape. */
export class BarUtil extends NoInstance {
  static membersOf({ layout = {}, profile }: ModelPart): BarMember[] {
    if (!profile) return [];
    const { meshRotation = 0, meshScaleX = 1, meshScaleY = 1 } = layout;
    return (profile.group ? (profile.children ?? []) : [profile]).map((member) => {
      const {
        rotation = 0,
        scaleX = 1,
        scaleY = 1,
        x = 0,
        y = 0,
      } = (profile.group && (member as PartMember).layout) || {};
      const matrix = new Matrix4();
      Matrix4Helper.appendScale(matrix, scaleX, scaleY, 1);
      Matrix4Helper.appendRotationZ(matrix, MathUtil.angleToRadian(rotation));
      Matrix4Helper.appendTranslation(matrix, x, y, 0);
      Matrix4Helper.appendScale(matrix, meshScaleX, meshScaleY, 1);
      Matrix4Helper.appendRotationZ(matrix, MathUtil.angleToRadian(meshRotation));
      return { profile: member, matrix, isMirrored: scaleX * scaleY * meshScaleX * meshScaleY < 0 };
    });
  }

  static cutsOf({ lapA, lapB }: ModelPart): Cuts {
    return [lapA?.cutface ?? null, lapB?.cutface ?? null];
  }

  /** The outlines to sweep, wound so that faces point outwards. */
  static outlinesOf(section: D3SectionData, isMirrored: boolean, withHoles = false): (readonly number[])[] {
    return section.polylines.flatMap(({ isInside, reverse, vertexs }) => {
      if (isInside && !withHoles) return [];
      return [isInside === isMirrored ? vertexs : reverse];
    });
  }

  /** Turns about the axes of the holder, X first, then the move. */
  static layoutMatrix({ rotationX, rotationY, rotationZ, x = 0, y = 0, z = 0 }: PartLayout): Matrix4 {
    const matrix = new Matrix4();
    if (rotationX) Matrix4Helper.appendRotationX(matrix, MathUtil.angleToRadian(rotationX));
    if (rotationY) Matrix4Helper.appendRotationY(matrix, MathUtil.angleToRadian(rotationY));
    if (rotationZ) Matrix4Helper.appendRotationZ(matrix, MathUtil.angleToRadian(rotationZ));
    Matrix4Helper.appendTranslation(matrix, x, y, z);
    return matrix;
  }
}
