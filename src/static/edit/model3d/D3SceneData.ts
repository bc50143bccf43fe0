import type { D3Animation } from './scene/D3Animation';
import type { D3ProjectModel } from './scene/D3ProjectModel';

/** The 3D view's state that other parts of the editor look at. */
export class D3SceneData {
  /** Player of the preview model's opening movements. */
  animation: D3Animation | null = null;
  rotate = false;
  /** The preview model. */
  project: D3ProjectModel | null = null;
  /** Addresses of the pictures that every 3D view starts with; the first view loads them. */
  baseTextures: Readonly<Record<'wall' | 'glass' | 'yarn' | 'sill' | 'profile' | 'normal', string>> | null = null;
  /** To be called whenever the model has changed: the view, which sets this, draws only then. */
  redraw: () => void = () => {};
}
