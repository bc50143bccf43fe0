import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const PACKED = {
  br: (text: Uint8Array) => promisify(brotliCompress)(text, { params: { [constants.BROTLI_PARAM_QUALITY]: 11 } }),
  gz: (text: Uint8Array) => promisify(gzip)(text, { level: 9 }),
};

/** Puts a packed copy beside every script, style and page of the build, so that no server packs them at each visit. */
export function packTexts(): Plugin {
  return {
    name: 'pack-texts',
    apply: 'build',
    async writeBundle({ dir }, bundle) {
      const texts = Object.values(bundle).filter(({ fileName }) => /\.(js|css|html|svg|json)$/.test(fileName));
      await Promise.all(
        texts.flatMap((file) => {
          const text = Buffer.from(file.type === 'chunk' ? file.code : file.source);
          return Object.entries(PACKED).map(async ([ending, pack]) =>
            writeFile(join(dir!, `${file.fileName}.${ending}`), await pack(text)),
          );
        }),
      );
    },
  };
}
