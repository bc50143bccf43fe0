import type { Fault } from './findFaults';
import { EDITOR } from './floors';
import { resolver } from './readSource';

const SPARE = `${EDITOR}spare/`;
/** Files that are opened, run or read by their name. */
const ENTRIES = /^src\/.*\.html$|^(backend|bench|tools)\/|^[^/]+$/;
/** In quotes, or in the brackets of a style sheet: types and what is loaded later count, too. */
const PATHS = /(?<=['"`(])(\.{1,2}|@\w+)\/[^'"`()\s]*(?=['"`)])/g;

/**
 * Files that nothing needs belong into `spare/`, and no others. @param texts all files by their path from the project's
 * root
 */
export function findStrays(texts: ReadonlyMap<string, string>): Fault[] {
  const resolve = resolver(texts);
  const find = (from: string, path: string): string[] => {
    const to = resolve(from, path) ?? '';
    if (!to.includes('*')) return texts.has(to) ? [to] : [];
    const steps = to.replaceAll('.', '\\.').replace(/\*\*\/|\*/g, (star) => (star === '*' ? '[^/]*' : '(.*/)?'));
    const pattern = new RegExp(`^${steps}$`);
    return [...texts.keys()].filter((file) => pattern.test(file));
  };

  const faults: Fault[] = [];
  const needed = new Set([...texts.keys()].filter((file) => ENTRIES.test(file)));
  for (const file of needed) {
    const text = texts.get(file)!;
    for (const { 0: path, index } of text.matchAll(PATHS)) {
      for (const to of find(file, path)) {
        if (to.startsWith(SPARE) && !needed.has(to)) {
          const remedy = `needs ${to.slice(EDITOR.length)}: move that to the folder of its subject, and its test along.`;
          faults.push({ file, line: text.slice(0, index).split('\n').length, text: remedy });
        }
        needed.add(to);
      }
    }
  }
  for (const file of texts.keys()) {
    const [, folder] = /^src\/(?:static\/edit|shared)\/(?!spare\/)([^/]+)/.exec(file) ?? [];
    if (!folder || needed.has(file)) continue;
    const remedy =
      'no page, script or benchmark needs this file. Import it where it belongs, or delete it with its test, or move both ' +
      `to spare/${folder}/.`;
    faults.push({ file, line: 1, text: remedy });
  }
  return [...faults, ...findClosedScreens(texts)];
}

/** A screen of the phone app opens by its route. */
function findClosedScreens(texts: ReadonlyMap<string, string>): Fault[] {
  const table = 'src/pages/PAGES.ts';
  const routes = [...texts.keys()].flatMap((file) => /^src\/(pages\/[^/]+\/[^/]+)\.vue$/.exec(file)?.[1] ?? []);
  return routes
    .filter((route) => !texts.get(table)?.includes(`'${route}'`))
    .map((route) => ({ file: `src/${route}.vue`, line: 1, text: `nobody can open this screen: name it in ${table}.` }));
}
