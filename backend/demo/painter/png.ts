import { crc32, deflateSync } from 'node:zlib';

/** Writes an image as PNG. `pixels`: red, green, blue and alpha, 0 to 255 each, rows from the top. */
export function encodePng(width: number, height: number, pixels: Uint8ClampedArray): Uint8Array {
  const stride = width * 4;
  // Each row says how it is filtered; pictures of lines and flat areas pack well with "same as above".
  const rows = Buffer.alloc((stride + 1) * height);
  for (let y = 0; y < height; y++) {
    const start = y * (stride + 1);
    rows[start] = y === 0 ? 0 : 2;
    for (let i = 0; i < stride; i++) {
      const at = y * stride + i;
      rows[start + 1 + i] = y === 0 ? pixels[at]! : pixels[at]! - pixels[at - stride]!;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 6, 0, 0, 0], 8); // 8 bits a channel, colour with alpha
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(type: string, data: Uint8Array): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const framed = Buffer.alloc(body.length + 8);
  framed.writeUInt32BE(data.length, 0);
  framed.set(body, 4);
  framed.writeUInt32BE(crc32(body), body.length + 4);
  return framed;
}
