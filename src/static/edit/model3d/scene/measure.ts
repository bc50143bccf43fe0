import { type Box3, Matrix4, type Mesh, type Object3D, Vector3 } from 'three';

const point = new Vector3();

/** Widens the box with a mesh's points. */
export function widen(box: Box3, { geometry }: Mesh, matrix: Matrix4): void {
  const { position } = geometry.attributes;
  for (let i = 0; i < (position?.count ?? 0); i++)
    box.expandByPoint(point.fromBufferAttribute(position!, i).applyMatrix4(matrix));
}

/** From a node's own coordinates to those of one that holds it. */
export function matrixWithin(node: Object3D, holder: Object3D): Matrix4 {
  const matrix = new Matrix4();
  for (let at: Object3D | null = node; at && at !== holder; at = at.parent) {
    at.updateMatrix();
    matrix.premultiply(at.matrix);
  }
  return matrix;
}
