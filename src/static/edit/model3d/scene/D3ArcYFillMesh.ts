import type { PointLike } from '@edit/geometry/plane/Point';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { SlabUtil } from '../geometry/SlabUtil';
import { D3Mesh } from './D3Mesh';

/** A screen or security mesh of a frame that is bent in plan. */
export class D3ArcYFillMesh extends D3Mesh {
  /** @param length along the bend @param width its thickness */
  constructor(length: number, width: number, height: number) {
    super();
    this.length = length;
    this.width = width;
    this.height = height;
  }

  /** @param strips the pane in upright strips, as triangles */
  create(strips: readonly (readonly PointLike[])[], start: Matrix4Like, step: Matrix4Like): void {
    this.show(SlabUtil.bent(strips, this, start, step), this.length, this.height);
  }
}
