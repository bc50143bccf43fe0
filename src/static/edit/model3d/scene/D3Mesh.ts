import { BufferGeometry, Float32BufferAttribute, type Material, Mesh } from 'three';
import type { D3MatData } from '../D3MatData';
import type { D3ExportGeometry } from '../export/D3ExportGeometry';
import { D3Util } from '../geometry/D3Util';

/** A bar, pane or wall of the 3D view. */
export class D3Mesh extends Mesh<BufferGeometry, Material | Material[]> {
  /** Id and kind of the part. */
  uid = '';
  code = '';
  /** Its turn about the y axis, in radians. */
  ry = 0;
  // Sizes in mm.
  length = 0;
  width = 0;
  height = 0;
  mat: D3MatData | null = null;

  /**
   * Shows the triangles.
   * @param textureWidth mm that the picture covers once, sideways
   */
  protected show(lists: D3ExportGeometry, textureWidth: number, textureHeight: number): void {
    this.geometry.dispose();
    this.geometry = createGeometry(lists, textureWidth, textureHeight);
    if (this.mat?.standardMat) this.material = this.mat.standardMat;
  }

  /** Its surface is shared and stays ready for the next model, until the editor's 3D side is left. */
  free(): void {
    this.geometry.dispose();
    this.mat = null;
  }
}

export function createGeometry(lists: D3ExportGeometry, textureWidth: number, textureHeight: number): BufferGeometry {
  const uvs: number[] = [];
  D3Util.calcUV(uvs, lists.uvs, textureWidth, textureHeight);
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(lists.vertices, 3));
  geometry.setAttribute('normal', new Float32BufferAttribute(lists.normals, 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(uvs, 2));
  geometry.setIndex(lists.ids);
  return geometry;
}
