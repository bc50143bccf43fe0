import { Unzip, UnzipInflate } from 'fflate';
import { createHash } from 'node:crypto';
import { setImmediate } from 'node:timers/promises';
import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import { readPicture } from '../picture';

/** Size of hundreds of usual windows. Storing more would block all requests for seconds. */
const MOST_BYTES = 50 * 2 ** 20;
const MOST_ENTRIES = 500;
/** Bytes of the package that are unpacked between two other requests: a thousand times as much may come out. */
const PIECE = 2 ** 14;

export interface ModelFile {
  /** In the model's folder. */
  readonly name: string;
  readonly type: string;
  readonly body: Buffer;
}

/** The model refers to its pictures by these names, so they are kept; none of them can lead out of the folder. */
const TEXTURE = /^I[A-Z]{2}_[\w-]{1,80}\.(png|jpe?g|gif|webp)$/;

type Read = (body: Buffer) => ModelFile[] | Promise<ModelFile[]>;

const plain =
  (name: string, type: string): Read =>
  (body) => [{ name, type, body }];

/** What a package may hold, beside textures. */
const ENTRIES: Readonly<Record<string, Read>> = {
  thumb: (body) => [{ name: 'thumb.jpg', ...readPicture(body) }],
  svg: plain('outline.svg', 'image/svg+xml'),
  animation: plain('model.animation', 'text/plain; charset=utf-8'),
  // Viewers look for the packed model first; others load the plain one.
  glb: async (body) => {
    const model = (await unpack(body)).get('obj.glb');
    if (model?.toString('latin1', 0, 4) !== 'glTF') throw new Refusal('模型文件无效');
    return [
      { name: 'model.zip', type: 'application/zip', body },
      { name: 'model.glb', type: 'model/gltf-binary', body: model },
    ];
  },
};

/** Unpacks a package. Its own sizes may be wrong, so what comes out is counted. */
async function unpack(body: Buffer): Promise<Map<string, Buffer>> {
  const files = new Map<string, Uint8Array[]>();
  let left = MOST_BYTES;
  const reader = new Unzip((file) => {
    const chunks: Uint8Array[] = [];
    if (files.set(file.name, chunks).size > MOST_ENTRIES) throw new Refusal('模型文件过大');
    file.ondata = (error, chunk) => {
      if (error) throw error;
      left -= chunk.length;
      if (left < 0) throw new Refusal('模型文件过大');
      chunks.push(chunk);
    };
    file.start();
  });
  reader.register(UnzipInflate);
  try {
    for (let at = 0; at < body.length; at += PIECE) {
      reader.push(body.subarray(at, at + PIECE), at + PIECE >= body.length);
      await setImmediate();
    }
  } catch (error) {
    throw error instanceof Refusal ? error : new Refusal('模型文件无效');
  }
  return new Map(Array.from(files, ([name, chunks]) => [name, Buffer.concat(chunks)]));
}

/** The files of a published model. A single damaged or unknown one refuses the whole. */
export async function readPackage(fields: Fields): Promise<ModelFile[]> {
  const text = fields.text('zip', Infinity).replaceAll(' ', '+');
  if (createHash('md5').update(text).digest('hex') !== fields.text('md5').toLowerCase())
    throw new Refusal('模型数据不完整，请重新发布');
  const files: ModelFile[] = [];
  for (const [name, body] of await unpack(fields.bytes('zip') ?? Buffer.alloc(0))) {
    if (Object.hasOwn(ENTRIES, name)) files.push(...(await ENTRIES[name]!(body)));
    else if (TEXTURE.test(name)) files.push({ ...readPicture(body), name });
    else throw new Refusal('模型文件无效');
  }
  if (!files.some(({ name }) => name === 'model.glb')) throw new Refusal('模型文件无效');
  return files;
}
