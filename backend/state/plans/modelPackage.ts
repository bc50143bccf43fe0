import { type AsyncFlateStreamHandler, Unzip } from 'fflate';
import { createHash } from 'node:crypto';
import { setImmediate } from 'node:timers/promises';
import { promisify } from 'node:util';
import { inflateRaw } from 'node:zlib';
import type { Fields } from '../../http/Fields';
import { Refusal } from '../../http/Refusal';
import { readPicture } from '../picture';

/** Hundreds of usual windows; storing more would hold up everybody for seconds. */
const MOST_BYTES = 50 * 2 ** 20;
const MOST_ENTRIES = 500;
/** Taken from a package between two other requests, in bytes. */
const PIECE = 2 ** 20;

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

/** Hands on as it is what a package holds: another thread unpacks it, so that nobody waits. */
class Packed {
  static readonly compression = 8;
  declare ondata: AsyncFlateStreamHandler;

  push(chunk: Uint8Array<ArrayBuffer>, isLast: boolean): void {
    this.ondata(null, chunk, isLast);
  }
}

/** What a package says of its sizes may be wrong: what really comes out counts. */
async function unpack(body: Buffer): Promise<Map<string, Buffer>> {
  const entries: { name: string; isPacked: boolean; chunks: Uint8Array[] }[] = [];
  const reader = new Unzip((file) => {
    const chunks: Uint8Array[] = [];
    if (entries.push({ name: file.name, isPacked: file.compression !== 0, chunks }) > MOST_ENTRIES)
      throw new Refusal('模型文件过大');
    file.ondata = (_error, chunk) => chunks.push(chunk);
    file.start();
  });
  reader.register(Packed);
  try {
    for (let at = 0; at < body.length; at += PIECE) {
      reader.push(body.subarray(at, at + PIECE), at + PIECE >= body.length);
      await setImmediate();
    }
    let left = MOST_BYTES;
    const files = new Map<string, Buffer>();
    for (const { chunks, isPacked, name } of entries) {
      const packed = Buffer.concat(chunks);
      const file = isPacked ? await promisify(inflateRaw)(packed, { maxOutputLength: left }) : packed;
      left -= file.length;
      files.set(name, file);
    }
    return files;
  } catch (error) {
    if (error instanceof Refusal) throw error;
    const isTooLarge = (error as NodeJS.ErrnoException).code === 'ERR_BUFFER_TOO_LARGE';
    throw new Refusal(isTooLarge ? '模型文件过大' : '模型文件无效');
  }
}

/** The files of a published model, checked as a whole: one that is damaged or unknown refuses all. */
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
