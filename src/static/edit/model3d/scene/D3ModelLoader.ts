import { LoadingManager, type Object3D, TextureLoader } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { D3LoadUtil } from './D3LoadUtil';

/** Loads the file of a 3D model: a GLB, or a zip with one in it. */
export class D3ModelLoader {
  /** Folder of the file, with its last slash. */
  modelPath = '';
  modelName = '';
  /** No whole answer has come: asking again may help. */
  lost = true;

  /** @param address of either; what the server has counts, the packed one first */
  async load(address: string): Promise<Object3D> {
    const base = address.split('?')[0]!.replace(/\.(glb|zip)$/i, '');
    // Without an answer the plain file may still come.
    const isZip = await D3LoadUtil.validateLink(`${base}.zip`).catch(() => false);
    [this.modelPath, this.modelName] = D3LoadUtil.getUrlPath(`${base}${isZip ? '.zip' : '.glb'}`);
    // No kept copy: a model keeps its name when it changes.
    const file = await D3LoadUtil.download(`${this.modelPath}${this.modelName}?v=${Math.random()}`);
    this.lost = false;
    if (!file) throw new Error(`${this.modelName} can't be had`);
    const model = isZip ? D3LoadUtil.readBlob(file, this.modelName) : file;
    const bytes = model.buffer.slice(model.byteOffset, model.byteOffset + model.byteLength) as ArrayBuffer;
    const manager = new LoadingManager();
    // Its pictures remember where they are from: a published design names them.
    manager.addHandler(/./, new TextureLoader(manager).setCrossOrigin('anonymous'));
    const { scene } = await new GLTFLoader(manager).parseAsync(bytes, this.modelPath);
    return scene;
  }
}
