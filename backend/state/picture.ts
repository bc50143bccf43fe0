import { Refusal } from '../calls/Refusal';

/** Of an uploaded file. */
export const MAX_BYTES = 10 * 2 ** 20;
const MAX_PIXELS = 40e6;

export interface Picture {
  readonly type: string;
  /** Of its file name. */
  readonly ending: string;
  readonly body: Buffer;
}

/** Finds out by its content what an uploaded picture is. Other content and oversized pictures are refused. */
export function readPicture(body: Buffer): Picture {
  if (body.length > MAX_BYTES) throw new Refusal('图片过大');
  const found = KINDS.find((kind) => kind.magic.test(body.toString('latin1', 0, 16)));
  const [width, height] = (found && measure(body, found.size)) ?? [0, 0];
  if (!found || !width || !height) throw new Refusal('图片格式不支持');
  if (width * height > MAX_PIXELS) throw new Refusal('图片过大');
  return { type: `image/${found.type}`, ending: found.ending, body };
}

type Size = (body: Buffer) => [width: number, height: number] | undefined;

const KINDS: readonly { type: string; ending: string; magic: RegExp; size: Size }[] = [
  {
    type: 'png',
    ending: 'png',
    magic: /^\x89PNG\r\n\x1a\n/,
    size: (body) => [body.readUInt32BE(16), body.readUInt32BE(20)],
  },
  { type: 'jpeg', ending: 'jpg', magic: /^\xff\xd8\xff/, size: jpegSize },
  { type: 'gif', ending: 'gif', magic: /^GIF8[79]a/, size: (body) => [body.readUInt16LE(6), body.readUInt16LE(8)] },
  { type: 'webp', ending: 'webp', magic: /^RIFF[^]{4}WEBP/, size: webpSize },
];

/** A body that ends within its own header has no size. */
function measure(body: Buffer, size: Size): ReturnType<Size> {
  try {
    return size(body);
  } catch (error) {
    if (error instanceof RangeError) return undefined;
    throw error;
  }
}

/** Stands in the frame header, behind any number of other segments. */
function jpegSize(body: Buffer): ReturnType<Size> {
  for (let at = 2; body[at] === 0xff; at += 2 + body.readUInt16BE(at + 2)) {
    const marker = body[at + 1]!;
    const isFrame = marker >= 0xc0 && marker <= 0xcf && marker !== 0xc4 && marker !== 0xc8 && marker !== 0xcc;
    if (isFrame) return [body.readUInt16BE(at + 7), body.readUInt16BE(at + 5)];
  }
  return undefined;
}

function webpSize(body: Buffer): ReturnType<Size> {
  switch (body.toString('latin1', 12, 16)) {
    case 'VP8 ':
      return [body.readUInt16LE(26) & 0x3fff, body.readUInt16LE(28) & 0x3fff];
    case 'VP8L': {
      const bits = body.readUInt32LE(21);
      return [(bits & 0x3fff) + 1, ((bits >>> 14) & 0x3fff) + 1];
    }
    case 'VP8X':
      return [body.readUIntLE(24, 3) + 1, body.readUIntLE(27, 3) + 1];
    default:
      return undefined;
  }
}
