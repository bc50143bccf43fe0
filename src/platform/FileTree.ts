import type { Files } from './Phone';
import type { FileStore } from './FileStore';
import { joinPath, splitPath } from './splitPath';

const MISSING = '文件不存在';

/** The phone's files over a plain store. A folder is there as long as something is in it. */
export class FileTree implements Files {
  /** @param resources gives the app's own files by their path in "_www" */
  constructor(
    private readonly store: FileStore,
    private readonly resources: (path: string) => Promise<Blob | null>,
  ) {}

  async read(path: string): Promise<Blob> {
    const [area, ...rest] = splitPath(path);
    const content = area === '_www' ? await this.resources(rest.join('/')) : await this.store.get(joinPath(path));
    if (!content) throw new Error(MISSING);
    return content;
  }

  async write(path: string, content: Blob | string): Promise<void> {
    await this.store.write(new Map([[ownPath(path), content instanceof Blob ? content : new Blob([content])]]));
  }

  async remove(path: string): Promise<void> {
    const paths = await this.below(ownPath(path));
    if (!paths.length) throw new Error(MISSING);
    await this.store.write(new Map(paths.map((file) => [file, null])));
  }

  async move(from: string, to: string): Promise<void> {
    const [source, target] = [ownPath(from), ownPath(to)];
    const moved = await this.below(source);
    if (!moved.length) throw new Error(MISSING);
    const contents = await Promise.all(moved.map((file) => this.store.get(file)));
    const changes = new Map<string, Blob | null>((await this.below(target)).map((file) => [file, null]));
    for (const file of moved) changes.set(file, null);
    for (const [i, file] of moved.entries()) changes.set(target + file.slice(source.length), contents[i]!);
    await this.store.write(changes);
  }

  async list(folder: string): Promise<string[]> {
    const parent = joinPath(folder);
    const names = (await this.below(parent)).map((file) => file.slice(parent.length + 1).split('/')[0]!);
    return [...new Set(names)].filter(Boolean).map((name) => `${parent}/${name}`);
  }

  async exists(path: string): Promise<boolean> {
    if (splitPath(path)[0] === '_www') return (await this.resources(splitPath(path).slice(1).join('/'))) !== null;
    return (await this.below(joinPath(path))).length > 0;
  }

  /** That of the app's own files is their address as well. */
  fullPath(path: string): string {
    return `/${joinPath(path).replace(/^_www\/?/, '')}`;
  }

  async toAddress(path: string): Promise<string> {
    return URL.createObjectURL(await this.read(path));
  }

  private async below(path: string): Promise<string[]> {
    return (await this.store.paths()).filter((file) => file === path || file.startsWith(`${path}/`));
  }
}

/** The app's own files can't be changed. */
function ownPath(path: string): string {
  if (splitPath(path)[0] === '_www') throw new Error('该目录只读');
  return joinPath(path);
}
