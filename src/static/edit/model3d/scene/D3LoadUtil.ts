import { NoInstance } from '@edit/framework/core/NoInstance';
import { strFromU8, unzipSync } from 'fflate';

const MODEL = 'obj.glb';
const DESIGN = 'design.json';
/** For a model file, in ms. */
const PATIENCE = 60_000;
/** For the answer whether there is one. */
const SHORT_PATIENCE = 10_000;

/** Files of 3D models. */
export class D3LoadUtil extends NoInstance {
  /** @returns the folder with its last slash, and the name */
  static getUrlPath(address: string): [path: string, name: string] {
    const at = address.lastIndexOf('/') + 1;
    return [address.slice(0, at), address.slice(at)];
  }

  /** @returns null when the server refuses it */
  static async download(address: string): Promise<Uint8Array | null> {
    const reply = await fetch(address, { signal: AbortSignal.timeout(PATIENCE) });
    if (!reply.ok) return null;
    return new Uint8Array(await reply.arrayBuffer());
  }

  /** @returns the model in a zip */
  static readBlob(bytes: Uint8Array, name: string): Uint8Array {
    const model = unzipSync(bytes, { filter: (file) => file.name === MODEL })[MODEL];
    if (!model) throw new Error(`${name} holds no ${MODEL}`);
    return model;
  }

  /** What the zip says about its design, as JSON. */
  static getJson(zip: Uint8Array): string {
    const design = unzipSync(zip, { filter: (file) => file.name === DESIGN })[DESIGN];
    return design ? strFromU8(design) : '{}';
  }

  /** Whether the server has the file. */
  static async validateLink(address: string, get = false): Promise<boolean> {
    const reply = await fetch(address, { method: get ? 'GET' : 'HEAD', signal: AbortSignal.timeout(SHORT_PATIENCE) });
    await reply.arrayBuffer(); // browsers take an answer that nobody reads for a broken one
    return reply.status === 200;
  }
}
