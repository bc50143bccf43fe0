import { unzipSync } from 'fflate';
import { Group, LoadingManager, type Object3D } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { LOADING_FAILED, showAlert } from '../showAlert';
import { LateTextureLoader } from './LateTextureLoader';
import { LoadingSprite } from './LoadingSprite';
import { ModelFile } from './ModelFile';

const MODEL = 'obj.glb';

/** Brings a published model from its address to the stage, and shows in its place how far it has come. */
export class FineLoader extends Group {
  modelPath = '';
  modelName = '';
  readonly loading = new LoadingSprite();
  private file: ModelFile | undefined;

  /** @param changed called whenever there is something new to draw */
  constructor(private readonly changed: () => void) {
    super();
  }

  /**
   * Loads the model at an address. Another start gives up the one before, whose file then never arrives.
   * @param onLoaded gets its root
   * @returns false when it can't be had, which the user has been told then
   */
  async start(url: string, onLoaded: (root: Object3D) => void): Promise<boolean> {
    this.file?.abort();
    const file = (this.file = ModelFile.open(url));
    const isCurrent = (): boolean => this.file === file;
    this.showProgress('加载中', '0%');
    file.onProgress = (percent) => isCurrent() && this.showProgress('加载中', `${percent}%`);
    try {
      const [{ isZip, name, path }, body] = await Promise.all([file.link, file.body]);
      if (!isCurrent()) return true;
      [this.modelPath, this.modelName] = [path, name];
      const root = await (/\.3ds/i.test(url) ? this.load3ds(body) : this.readData(body, isZip));
      if (!isCurrent()) return true;
      this.remove(this.loading);
      onLoaded(root);
      return true;
    } catch (error) {
      if (!isCurrent()) return true;
      console.warn(error);
      this.remove(this.loading);
      this.changed();
      showAlert(LOADING_FAILED);
      return false;
    }
  }

  /** Turns a downloaded file into a scene. Its textures come from the folder of the model. */
  async readData(body: Uint8Array, isZip: boolean): Promise<Object3D> {
    const manager = new LoadingManager();
    const reader = new GLTFLoader(manager).setCrossOrigin('anonymous');
    manager.addHandler(/./, new LateTextureLoader(manager, this.changed));
    if (!isZip) this.showProgress('初始化', '0%', '#00a215');
    const model = isZip ? unzipSync(body, { filter: ({ name }) => name === MODEL })[MODEL] : body;
    if (!model) throw new Error(`${this.modelName} holds no ${MODEL}`);
    const { scene } = await reader.parseAsync(toBuffer(model), this.modelPath);
    // The reader makes names unique, but the movements name parts as the file does.
    scene.traverse((node) => (node.name = (node.userData.name as string | undefined) ?? node.name));
    return scene;
  }

  /** Hardly any model has this form, so its reader comes when it is needed. */
  async load3ds(body: Uint8Array): Promise<Object3D> {
    const { TDSLoader } = await import('three/addons/loaders/TDSLoader.js');
    return new TDSLoader().parse(toBuffer(body), this.modelPath);
  }

  private showProgress(label: string, value: string, colour?: string): void {
    this.loading.update(label, value, colour);
    this.add(this.loading);
    this.changed();
  }
}

function toBuffer({ buffer, byteLength, byteOffset }: Uint8Array): ArrayBuffer {
  return buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer;
}
