import { readFileSync } from 'node:fs';
import { FILES } from '../addresses';
import type { DemoFile } from '../DemoStore';

/** The demo's files by path. They are made when first read: a client asks for a few of them. */
export class DemoFiles {
  readonly files = new Map<string, DemoFile>();

  /** Gives the path; a name that is already there keeps its first content. */
  add(name: string, type: string, make: () => Uint8Array): string {
    return this.addAt(FILES + name, type, make);
  }

  /** Under a path that clients know by heart. */
  addAt(path: string, type: string, make: () => Uint8Array): string {
    if (!this.files.has(path)) this.files.set(path, new LazyFile(type, make));
    return path;
  }

  picture(name: string, draw: () => Uint8Array): string {
    return this.add(`${name}.png`, 'image/png', draw);
  }

  /** One of the photos that come with the demo. */
  photo(name: string): string {
    return this.add(`photo/${name}.jpg`, 'image/jpeg', () =>
      readFileSync(new URL(`../pictures/${name}.jpg`, import.meta.url)),
    );
  }

  json(name: string, content: () => unknown): string {
    return this.add(`${name}.json`, 'application/json', () => Buffer.from(JSON.stringify(content())));
  }
}

class LazyFile implements DemoFile {
  private made: Uint8Array | undefined;

  constructor(
    readonly type: string,
    private readonly make: () => Uint8Array,
  ) {}

  get body(): Uint8Array {
    return (this.made ??= this.make());
  }
}
