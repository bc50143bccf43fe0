import { type Box3, type Mesh, type Object3D, Vector3 } from 'three';

/** What a model takes of the picture. */
export interface Reach {
  /** How far to the side and up in the eyes of a viewer before its middle: width or height by distance. */
  x: number;
  y: number;
  /** Its lowest point. */
  bottom: number;
}

/** Parts that come nearer than this share of the way to the viewer don't push the others away. */
const NEAREST = 0.45;

/**
 * Open or apart, too.
 * @param distance from its middle to the viewer, who looks along the z axis
 */
export function reachOf(model: Object3D, distance: number): Reach {
  const reach: Reach = { x: 0, y: 0, bottom: Infinity };
  const corner = new Vector3();
  model.updateWorldMatrix(true, true);
  model.traverseVisible((node) => {
    const { geometry, isMesh, matrixWorld } = node as Mesh;
    if (!isMesh || !geometry.attributes.position?.count) return;
    if (!geometry.boundingBox) geometry.computeBoundingBox();
    const { max, min } = geometry.boundingBox as Box3;
    for (const x of [min.x, max.x])
      for (const y of [min.y, max.y])
        for (const z of [min.z, max.z]) {
          corner.set(x, y, z).applyMatrix4(matrixWorld);
          reach.bottom = Math.min(reach.bottom, corner.y);
          const away = Math.max(distance - corner.z, NEAREST * distance);
          reach.x = Math.max(reach.x, Math.abs(corner.x) / away);
          reach.y = Math.max(reach.y, Math.abs(corner.y) / away);
        }
  });
  return reach;
}
