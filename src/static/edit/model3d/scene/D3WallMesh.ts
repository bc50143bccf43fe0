/*
 * Builds a wall's geometry from its shape, then reads length (along x) and height (along z) back
 * from the bounding box, so both match what was built.
 */
import type { WallShape } from '../geometry/PolygonClipUtil';
import { SlabUtil } from '../geometry/SlabUtil';
import { D3Mesh } from './D3Mesh';

/** A piece of wall with its openings. */
export class D3WallMesh extends D3Mesh {
  /** @param width its thickness */
  constructor(width = 24) {
    super();
    this.width = width;
  }

  create(shape: WallShape): void {
    // Without a material both sizes fall back to 1.
    const { width, height } = this.mat ?? { width: 1, height: 1 };
    this.show(SlabUtil.wall(shape, this.width), width, height);
    this.geometry.computeBoundingBox();
    const { max, min } = this.geometry.boundingBox!;
    this.length = max.x - min.x;
    this.height = max.z - min.z;
  }
}
