/** The 3D view's state that other parts of the editor look at. */
export class D3SceneData {
  /** Player of the preview model's opening movements. */
  animation: object | null = null;
  rotate = false;
  /** The preview model. */
  project: object | null = null;
}
