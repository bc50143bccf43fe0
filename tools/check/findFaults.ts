import { basename, extname } from 'node:path';
import { CORE_FOLDERS, CORE_NAMES, EDITOR, GROUND, PAGES, PROGRAMS, SCREEN_FOLDERS, SCREEN_MODULES } from './floors';
import { readSource, resolver, type Source } from './readSource';

export interface Fault {
  file: string;
  line: number;
  /** What is wrong, and how to mend it. */
  text: string;
}

/** @param texts the programs' files by their path from the project's root */
export function findFaults(texts: ReadonlyMap<string, string>): Fault[] {
  const resolve = resolver(texts);
  const sources = new Map<string, Source>();
  for (const [file, text] of texts) sources.set(file, readSource(file, text, resolve));
  const misplaced = findFloorFaults(sources);
  if (misplaced.length) return misplaced; // they cause most of the others
  return [
    ...findPageFaults(sources),
    ...findScreenFaults(sources),
    ...findLoadFaults(sources),
    ...findRecordFaults(sources),
    ...findNewCalls(texts),
  ].sort((a, b) => (a.file === b.file ? a.line - b.line : a.file < b.file ? -1 : 1));
}

type Sources = ReadonlyMap<string, Source>;

const folderOf = (file: string): string => file.slice(EDITOR.length).split('/')[0]!;
const nameOf = (file: string): string => basename(file, extname(file));
const short = (file: string): string => (file.startsWith(EDITOR) ? file.slice(EDITOR.length) : file);

/** Files import from their own floor or a lower one. */
function findFloorFaults(sources: Sources): Fault[] {
  const faults: Fault[] = [];
  for (const { file, imports } of sources.values()) {
    const own = placeOf(file);
    for (const { to, line } of imports) {
      const { floor, program } = placeOf(to);
      const isOther = program && own.program && program !== own.program;
      if (!isOther && floor <= own.floor) continue;
      const remedy = isOther
        ? 'belongs to another program. Move what both need to src/shared/.'
        : 'stands on a higher floor. Move one of them, or have callers hand in what this file needs of it; `import type` is ' +
          'free. In the editor, controllers and panels are within reach as this.logics and this.views.';
      faults.push({ file, line, text: `this file must not import ${short(to)}, which ${remedy}` });
    }
  }
  return faults;
}

/** The program that a file belongs to, if it is only one, and its floor. Packages stand below them all. */
function placeOf(file: string): { program?: string; floor: number } {
  const findFloor = (floors: readonly string[], home = ''): number =>
    floors.findIndex((folders) => folders.split(' ').some((folder) => file.startsWith(`${home}${folder}/`)));
  const ground = findFloor(GROUND);
  const [program, floors = []] = Object.entries(PROGRAMS).find(([home]) => file.startsWith(home)) ?? [];
  if (ground >= 0 || !program) return { floor: ground };
  const floor = findFloor(floors, program);
  return { program, floor: GROUND.length + (floor < 0 ? floors.length : floor) };
}

/** Pages beside the editor load what they share with it, and nothing through that. */
function findPageFaults(sources: Sources): Fault[] {
  const faults: Fault[] = [];
  for (const [page, shared] of Object.entries(PAGES)) {
    const isLoaded = (file: string): boolean =>
      !file.startsWith(EDITOR) || [page, ...shared].some((folder) => file.startsWith(`${EDITOR}${folder}/`));
    for (const { file, imports } of sources.values()) {
      if (!file.startsWith(EDITOR) || !isLoaded(file)) continue;
      for (const { to, line } of imports) {
        if (isLoaded(to)) continue;
        const text =
          `the page "${page}" loads this file, and so ${short(to)} of the editor. ` +
          `Take its type with \`import type\`, or move what both need to ${shared.join(' or ')}.`;
        faults.push({ file, line, text });
      }
    }
  }
  return faults;
}

/** The core loads in plain Node. */
function findScreenFaults(sources: Sources): Fault[] {
  const isCore = (file: string): boolean =>
    file.startsWith('src/shared/') ||
    (file.startsWith(EDITOR) &&
      !(folderOf(file) in PAGES) &&
      !SCREEN_FOLDERS.test(short(file)) &&
      (CORE_FOLDERS.includes(folderOf(file)) || CORE_NAMES.test(nameOf(file))));
  const importers = new Map<string, string[]>();
  for (const { file, imports } of sources.values()) {
    for (const { to, later } of imports) if (!later) importers.set(to, [...(importers.get(to) ?? []), file]);
  }
  /** For what needs a screen, the module through which it does. */
  const through = new Map<string, string>();
  const open = [...importers.keys()].filter((module) => SCREEN_MODULES.test(module));
  for (const module of open) through.set(module, module);
  for (const module of open) {
    for (const file of importers.get(module) ?? []) {
      if (through.has(file)) continue;
      through.set(file, module);
      open.push(file);
    }
  }

  const faults: Fault[] = [];
  for (const { file, imports } of sources.values()) {
    if (!isCore(file)) continue;
    for (const { to, line, later } of imports) {
      if (later || !through.has(to) || isCore(to)) continue;
      const path = [to];
      for (let next = through.get(to)!; next !== path.at(-1); next = through.get(next)!) path.push(next);
      const text =
        `this file loads without a screen, but ${path.map(short).join(' → ')} needs one. ` +
        'Use `import type`, a factory that start-up sets, or `await import(…)` where it is first drawn.';
      faults.push({ file, line, text });
    }
  }
  return faults;
}

/** A file mustn't import another one that reads something of it while loading, such as a base class. */
function findLoadFaults(sources: Sources): Fault[] {
  const faults: Fault[] = [];
  for (const { file, imported, needed } of sources.values()) {
    const checked = new Set<string>();
    for (const [name, line] of needed) {
      const { to } = imported.get(name)!;
      if (checked.has(to)) continue;
      checked.add(to);
      const path = findPath(sources, to, file);
      if (!path) continue;
      const text =
        `needs ${name} while it loads, and that imports this file back: ${path.map(short).join(' → ')}. ` +
        'Which of them loads first decides whether it crashes: make one of these imports an `import type`.';
      faults.push({ file, line, text });
    }
  }
  return faults;
}

/** The shortest way along imports that are loaded at once. */
function findPath(sources: Sources, from: string, to: string): string[] | null {
  const cameFrom = new Map([[from, '']]);
  for (const file of cameFrom.keys()) {
    if (file === to) {
      const path = [];
      for (let step = file; step; step = cameFrom.get(step)!) path.unshift(step);
      return path;
    }
    for (const next of sources.get(file)?.imports ?? []) {
      if (!next.later && !cameFrom.has(next.to)) cameFrom.set(next.to, file);
    }
  }
  return null;
}

/** The base constructor of a record parses first; a field written after it would wipe what has just been read. */
function findRecordFaults(sources: Sources): Fault[] {
  const known = new Map<string, boolean>();
  const isRecord = (file: string, name: string): boolean => {
    const key = `${file} ${name}`;
    if (!known.has(key)) {
      known.set(key, false); // a circle of names leads nowhere
      const source = sources.get(file);
      const from = source?.imported.get(name);
      const origins = source?.origins.get(name) ?? [];
      known.set(
        key,
        (name === 'VO' && !!source?.origins.has('VO')) ||
          (from ? isRecord(from.to, from.name) : origins.some((origin) => isRecord(file, origin))),
      );
    }
    return known.get(key)!;
  };

  const faults: Fault[] = [];
  for (const { file, classes } of sources.values()) {
    for (const { name, fields } of classes) {
      if (!fields.length || !isRecord(file, name)) continue;
      for (const field of fields) {
        const text =
          `${name}.${field.name} is written after the record was parsed. ` +
          'Write `declare` before the field, without a value, and set it in __initProp.';
        faults.push({ file, line: field.line, text });
      }
    }
  }
  return faults;
}

/** Calls that Vite's oldest browsers lack, and what to use instead. The build only turns new syntax into old. */
const NEW_CALLS: readonly (readonly [call: RegExp, instead: string])[] = [
  [/\.to(Sorted|Reversed|Spliced)\(/, '`[...list].sort()`, `.reverse()` or `.splice()`'],
  [/\.with\(/, 'a copy of the list'],
  [/\bURL\.(canParse|parse)\(/, '`originOf`, or `new URL()` where it may throw'],
  [/([pP]arams|[qQ]uery|URLSearchParams\([^()]*\))\.size\b/, '`toString()`, which is empty then'],
  [/\bAbortSignal\.any\(/, 'one controller that both end'],
];

function findNewCalls(texts: ReadonlyMap<string, string>): Fault[] {
  const faults: Fault[] = [];
  for (const [file, text] of texts)
    for (const [i, line] of file.startsWith('src/') ? text.split('\n').entries() : [])
      for (const [call, instead] of NEW_CALLS) {
        const [found] = call.exec(line) ?? [];
        if (!found) continue;
        faults.push({ file, line: i + 1, text: `browsers that the build is for have no "${found}". Use ${instead}.` });
      }
  return faults;
}
