import type { PointLike } from '@edit/geometry/plane/Point';
import { triangulate } from '@edit/geometry/lib/triangulate';
import { SlabUtil } from '../geometry/SlabUtil';
import { D3Mesh } from './D3Mesh';

/** A screen or security mesh; panes of glass are built on it. Its picture is stretched over it once. */
export class D3FillMesh extends D3Mesh {
  /** @param width its thickness */
  constructor(length: number, width: number, height: number) {
    super();
    this.length = length;
    this.width = width;
    this.height = height;
  }

  create(outline: readonly PointLike[]): void {
    this.show(SlabUtil.flat(triangulate(outline), this.width, 0, this.height), this.length, this.height);
  }
}
