import type { Mesh } from 'three';
import type { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { D3Container } from './D3Container';

/** How the mesh is named that turns when a sash opens. */
export const HANDLE = 'hand_';

/** A handle, hinge or lock in its place. */
export class D3MetalNode extends D3Container {
  /** Id of its model. */
  source = '';
  data: D3MetalData | null = null;
  handle: Mesh | null = null;
  /** Copies that share shape and surface with the loaded model. */
  readonly meshs: Mesh[] = [];

  /** @param data none when the model can't be had: the node stays empty */
  create(data: D3MetalData | null): void {
    this.data = data;
    for (const mesh of data?.meshs ?? []) {
      const copy = mesh.clone();
      if (copy.name.startsWith(HANDLE)) this.handle = copy;
      this.meshs.push(copy);
      this.add(copy);
    }
  }

  override free(): void {
    super.free();
    for (const { geometry } of this.meshs) geometry.dispose();
    this.meshs.length = 0;
    this.handle = this.data = null;
    this.source = '';
  }
}
