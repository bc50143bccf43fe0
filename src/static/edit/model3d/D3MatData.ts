import type { MeshBasicMaterial, MeshStandardMaterial, Texture } from 'three';

/** A picture with the file name that it has in a published model. */
export type NamedCanvas = HTMLCanvasElement & { websrc?: string };

/** A surface of the 3D model, made from a colour or fill of the catalog. */
export class D3MatData {
  /** Of the catalog's record. */
  id = '';
  /** Of its picture's file, without the ending. */
  name = '';
  // Of the picture in pixels; each covers one mm.
  width = 1;
  height = 1;
  // Of glass.
  lucency = 0;
  reflect = 0;
  colorDepth = 0;
  diffuse: Texture | null = null;
  diffuseImage: NamedCanvas | null = null;
  /** The picture as a file, once it was encoded for a published model. */
  diffuseBytes: Uint8Array | null = null;
  standardMat: MeshStandardMaterial | null = null;
  /** The same without light. */
  basicMat: MeshBasicMaterial | null = null;

  /** Lets go of what the graphics card holds. The surface can be drawn again afterwards. */
  free(): void {
    this.standardMat?.dispose();
    this.basicMat?.dispose();
  }
}
