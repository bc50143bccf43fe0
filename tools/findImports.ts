import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** An import at run time; one over several lines ends with its own line. */
const IMPORT = /(?:^import (?!type )(?:[^'\n]* from )?|^} from |\bimport\()'([@a-z][\w./@-]*)'/gm;

/** What the files below a folder import at run time, as they write it. @param isWanted by the path in the folder */
export function findImports(folder: string, isWanted = (_file: string): boolean => true): string[] {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const found = files
    .filter((file) => /\.(ts|vue)$/.test(file) && isWanted(file))
    .flatMap((file) => [...readFileSync(join(folder, file), 'utf8').matchAll(IMPORT)].map(([, module]) => module!));
  return [...new Set(found)].sort();
}

/**
 * The modules of installed packages that the files below a folder import, such as "pixi.js". A server that knows them
 * from the start needn't load its page again when the first file asks for one.
 * @param ours what our own modules begin with
 */
export const findPackageModules = (folder: string, ours: readonly string[]): string[] =>
  findImports(folder).filter(
    (module) => !module.endsWith('.css') && !ours.some((start) => module.startsWith(`${start}/`)),
  );
