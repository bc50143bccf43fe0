import type { Mesh, Object3D } from 'three';

/** The 3D model of a hardware item, as the platform keeps it. */
export class D3MetalData {
  m_path = '';
  /** Addresses by kind; "glb" is the model. */
  files: Readonly<Record<string, string>> = {};
  acreageinfo = '';
  /** Whether its model was tried. */
  isLoaded = false;
  /** All meshes of the model that lie in no other mesh. */
  meshs: Mesh[] = [];
  private scene: Object3D | null = null;

  constructor(
    readonly id: string,
    readonly m_code: string,
  ) {}

  get object(): Object3D | null {
    return this.scene;
  }

  set object(scene: Object3D | null) {
    this.scene = scene;
    this.meshs = scene ? meshesIn(scene) : [];
  }

  free(): void {
    this.files = {};
    this.object = null;
  }
}

function meshesIn(node: Object3D): Mesh[] {
  return node.children.flatMap((child) => ((child as Mesh).isMesh ? [child as Mesh] : meshesIn(child)));
}
