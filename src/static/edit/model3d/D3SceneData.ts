/** The 3D view's state that other parts of the editor look at. */
export class D3SceneData {
  /** Player of the preview model's opening movements. */
  animation: object | null = null;
  rotate = false;
  /** The preview model. */
  project: object | null = null;
  /** Addresses of the pictures that every 3D view starts with; the first view loads them. */
  baseTextures: Readonly<Record<'wall' | 'glass' | 'yarn' | 'sill' | 'profile' | 'normal', string>> | null = null;
}
