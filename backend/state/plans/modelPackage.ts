import { unzipSync } from 'fflate';
import { createHash } from 'node:crypto';
import type { Fields } from '../../http/Fields';
import { Refusal } from '../../http/Refusal';
import { readPicture } from '../picture';
import { readJson } from './planFiles';

const MOST_BYTES = 600 * 2 ** 20;
const MOST_ENTRIES = 500;

export interface ModelFile {
  /** In the model's folder. */
  readonly name: string;
  readonly type: string;
  readonly body: Buffer;
}

/** The model refers to its pictures by these names, so they are kept; none of them can lead out of the folder. */
const TEXTURE = /^I[A-Z]{2}_[\w-]{1,80}\.(png|jpe?g|gif|webp)$/;

type Read = (body: Buffer) => ModelFile[];

const plain =
  (name: string, type: string): Read =>
  (body) => [{ name, type, body }];

/** What a package may hold, beside textures. */
const ENTRIES: Readonly<Record<string, Read>> = {
  thumb: (body) => [{ name: 'thumb.jpg', ...readPicture(body) }],
  svg: plain('outline.svg', 'image/svg+xml'),
  animation: (body) => {
    readJson(body.toString());
    return plain('model.animation', 'text/plain; charset=utf-8')(body);
  },
  // Viewers look for the packed model first; others load the plain one.
  glb: (body) => {
    const model = unpack(body, MOST_BYTES)['obj.glb'];
    if (model?.toString('latin1', 0, 4) !== 'glTF') throw new Refusal('模型文件无效');
    return [
      { name: 'model.zip', type: 'application/zip', body },
      { name: 'model.glb', type: 'model/gltf-binary', body: model },
    ];
  },
};

function unpack(body: Buffer, limit: number): Record<string, Buffer> {
  let entries = 0;
  let size = 0;
  try {
    const files = unzipSync(body, {
      filter: ({ originalSize }) => {
        size += originalSize;
        if (++entries > MOST_ENTRIES || size > limit) throw new Refusal('模型文件过大');
        return true;
      },
    });
    return Object.fromEntries(Object.entries(files).map(([name, file]) => [name, Buffer.from(file)]));
  } catch (error) {
    throw error instanceof Refusal ? error : new Refusal('模型文件无效');
  }
}

/** The files of a published model, checked as a whole: one that is damaged or unknown refuses all. */
export function readPackage(fields: Fields): ModelFile[] {
  const text = fields.text('zip', Infinity).replaceAll(' ', '+');
  if (createHash('md5').update(text).digest('hex') !== fields.text('md5').toLowerCase())
    throw new Refusal('模型数据不完整，请重新发布');
  const files = Object.entries(unpack(fields.bytes('zip') ?? Buffer.alloc(0), MOST_BYTES)).flatMap(([name, body]) => {
    if (Object.hasOwn(ENTRIES, name)) return ENTRIES[name]!(body);
    if (!TEXTURE.test(name)) throw new Refusal('模型文件无效');
    return [{ ...readPicture(body), name }];
  });
  if (!files.some(({ name }) => name === 'model.glb')) throw new Refusal('模型文件无效');
  return files;
}
