import { unzipSync } from 'fflate';
import { Group, LoadingManager, type Object3D } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { PreviewEnv } from '../PreviewEnv';
import { showAlert } from '../showAlert';
import { LateTextureLoader } from './LateTextureLoader';
import { LinkCache, type ModelLink } from './LinkCache';
import { LoadingSprite } from './LoadingSprite';
import { PreviewUtil } from './PreviewUtil';

const MODEL = 'obj.glb';
const FAILED = '加载失败，请刷新页面重新尝试';

/** Brings a published model from its address to the stage, and shows in its place how far it has come. */
export class FineLoader extends Group {
  modelPath = '';
  modelName = '';
  readonly loading = new LoadingSprite();
  private current: AbortController | undefined;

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
    this.current?.abort();
    const { signal } = (this.current = new AbortController());
    this.showProgress('加载中', '0%');
    try {
      const load = /\.3ds/i.test(url) ? this.load3ds(url, signal) : this.loadGlb(url, signal);
      const root = await load;
      if (signal.aborted) return true;
      this.remove(this.loading);
      onLoaded(root);
      return true;
    } catch (error) {
      if (signal.aborted) return true;
      console.warn(error);
      showAlert(FAILED);
      return false;
    }
  }

  private async loadGlb(url: string, signal: AbortSignal): Promise<Object3D> {
    const base = url.replace(/\.(glb|zip)/i, '');
    const entry = await this.findLink(base, () => this.probe(base, signal));
    return this.readData(await this.download(entry.link, signal), entry.isZip);
  }

  async load3ds(url: string, signal: AbortSignal): Promise<Object3D> {
    const entry = await this.findLink(url, () => Promise.resolve({ file: url, isZip: false }));
    const [body, { TDSLoader }] = await Promise.all([
      this.download(entry.link, signal),
      import('three/addons/loaders/TDSLoader.js'), // hardly any model needs it
    ]);
    return new TDSLoader().parse(body.buffer as ArrayBuffer, this.modelPath);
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

  /** What is known about a model, or is found out now. */
  private async findLink(key: string, find: () => Promise<{ file: string; isZip: boolean }>): Promise<ModelLink> {
    const cache = LinkCache.getInstance();
    let entry = cache.getUrl(key);
    if (!entry) {
      const { file, isZip } = await find();
      const { name, path } = PreviewUtil.getUrlPath(file);
      entry = { path, name, link: `${path}${name}?v=${Math.random()}`, isZip };
      cache.setUrl(key, entry);
    }
    this.modelPath = entry.path;
    this.modelName = entry.name;
    return entry;
  }

  /** A server may keep a model packed, plain or both ways. */
  private async probe(base: string, signal: AbortSignal): Promise<{ file: string; isZip: boolean }> {
    const zip = `${base}.zip`;
    const { status } = await ask(zip, { method: 'HEAD', signal });
    if (status !== 200 && status !== 404) throw new Error(`${zip}: ${status}`);
    return status === 200 ? { file: zip, isZip: true } : { file: `${base}.glb`, isZip: false };
  }

  private async download(link: string, signal: AbortSignal): Promise<Uint8Array> {
    const reply = await ask(link, { signal });
    if (reply.status !== 200) throw new Error(`${link}: ${reply.status}`);
    const total = Number(reply.headers.get('content-length'));
    const parts: Uint8Array[] = [];
    let loaded = 0;
    const reader = reply.body!.getReader();
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value);
      loaded += part.value.length;
      if (total > 0) this.showProgress('加载中', `${Math.min(Math.floor((loaded / total) * 100), 100)}%`);
    }
    const body = new Uint8Array(loaded);
    parts.reduce((at, part) => (body.set(part, at), at + part.length), 0);
    return body;
  }

  private showProgress(label: string, value: string, colour?: string): void {
    this.loading.update(label, value, colour);
    this.add(this.loading);
    this.changed();
  }
}

/** Links come from outside: what they name is asked for at known servers only. */
function ask(url: string, init: RequestInit): Promise<Response> {
  const link = PreviewUtil.getLink(url);
  if (!PreviewEnv.isKnown(link)) throw new Error(`${link} is on no known server`);
  return fetch(link, { ...init, credentials: 'omit' });
}

function toBuffer({ buffer, byteLength, byteOffset }: Uint8Array): ArrayBuffer {
  return buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer;
}
