import { existsSync } from 'node:fs';
import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Plugin } from 'vite';

/** How long a page may stay open after a new build has taken its place, in ms. */
const PATIENCE = 28 * 24 * 3600 * 1000;
/** Number of files, those of some thirty builds. */
const MOST = 10_000;

/** A file in the build's folder: it notes since when the files of earlier builds are out of date. */
const LIST = '.earlier.json';

/**
 * Open pages fetch their dialogs when these are first needed, so scripts of earlier builds stay beside the new ones for
 * some weeks, without their packed copies. All else goes once the new pages are there: a server may serve the folder
 * meanwhile.
 */
export function keepEarlier(): Plugin {
  let pictures = '';
  return {
    name: 'keep-earlier',
    apply: 'build',
    config: () => ({ build: { emptyOutDir: false } }),
    configResolved: ({ publicDir }) => void (pictures = publicDir),
    async writeBundle({ dir = '' }, bundle) {
      const list = join(dir, LIST);
      const known = existsSync(list) ? (JSON.parse(await readFile(list, 'utf8')) as Record<string, number>) : {};
      const isPresent = (file: string): boolean =>
        file === LIST || file.replace(/\.(br|gz)$/, '') in bundle || (!!pictures && existsSync(join(pictures, file)));

      const entries = await readdir(dir, { recursive: true, withFileTypes: true });
      const files = entries
        .filter((entry) => !entry.isDirectory())
        .map(({ name, parentPath }) =>
          join(parentPath, name)
            .slice(dir.length + 1)
            .replaceAll('\\', '/'),
        );
      const now = Date.now();
      const earlier = files.filter((file) => !isPresent(file)).map((file) => [file, known[file] ?? now] as const);
      const kept = earlier
        .filter(([file, since]) => /^assets\/.*(?<!\.(br|gz))$/.test(file) && now - since < PATIENCE)
        .sort(([, a], [, b]) => b - a)
        .slice(0, MOST);
      const stays = new Set(kept.map(([file]) => file));
      await Promise.all(earlier.map(async ([file]) => stays.has(file) || rm(join(dir, file))));
      await writeFile(list, JSON.stringify(Object.fromEntries(kept)));
    },
  };
}
