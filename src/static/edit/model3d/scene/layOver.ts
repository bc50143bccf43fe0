/*
 * Appends a material to those of a mesh and has each draw the whole index.
 */
import type { D3MatData } from '../D3MatData';
import type { D3Mesh } from './D3Mesh';

/** Draws every triangle once more in another surface. */
export function layOver(mesh: D3Mesh, over: D3MatData | null): void {
  if (!over?.standardMat) return;
  mesh.material = [mesh.material, over.standardMat].flat();
  const count = mesh.geometry.index!.count;
  // Old groups could limit a material to some triangles.
  mesh.geometry.clearGroups();
  mesh.material.forEach((_material, i) => mesh.geometry.addGroup(0, count, i));
}
