import { strToU8, zipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { DemoFile } from '../demo/DemoStore';

/** What phones have installed, so that a demo updates nothing. */
const INSTALLED = { apk: '1.0.0', wgt: '1.0.75' };

const CHANNELS = ['release', 'alpha'] as const;
/** The build that the demo's phones run. */
const BUILD = 'pellora';

const FOLDER = 'h5-win/';
const AT = '2027-01-01';

/** Without those of earlier builds, which only open pages still want, and without packed copies. */
function presentFiles(pages: string): string[] {
  const list = join(pages, '.earlier.json');
  const earlier = existsSync(list) ? (JSON.parse(readFileSync(list, 'utf8')) as object) : {};
  return readdirSync(pages, { recursive: true, encoding: 'utf8' }).filter(
    (file) => !(file in earlier) && !/\.(br|gz)$|^\./.test(file) && statSync(join(pages, file)).isFile(),
  );
}

type Make = () => Uint8Array;
type Packed = readonly [name: string, body: Uint8Array];

/** Packages of the phone app, bundles of its pages, and the files that say which versions there are. */
export class Releases {
  private versions = INSTALLED;
  private readonly made = new Map<string, Uint8Array>();

  /**
   * @param host of the addresses in version files; installing asks for https
   * @param pages folder of the built ones, which go into the bundles
   */
  constructor(
    private readonly host: string,
    private readonly pages?: string,
  ) {}

  /** Offers other versions; without any, those that are installed. */
  publish(versions: Partial<typeof INSTALLED> = {}): void {
    this.versions = { ...INSTALLED, ...versions };
    this.made.clear();
  }

  file(path: string): DemoFile | undefined {
    if (!path.startsWith(FOLDER)) return undefined;
    const name = path.slice(FOLDER.length);
    const text =
      this.versionFiles()[name] ?? (/^app-updates\/[\w.-]+\.txt$/.test(name) ? this.packageFile() : undefined);
    if (text) return { type: 'text/plain; charset=utf-8', body: strToU8(JSON.stringify(text())) };

    const [, kind] = /\.(apk|wgt|pass\.zip)$/.exec(name) ?? [];
    const isKnown =
      kind === 'apk' ? /^app-updates\/[\w.-]+$/.test(name) : /^(app|auto)-updates\/(release|alpha)\./.test(name);
    return kind && isKnown ? { type: 'application/octet-stream', body: this.archive(kind) } : undefined;
  }

  /** Each format belongs to one generation of the app. */
  private versionFiles(): Readonly<Record<string, () => object>> {
    const { apk, wgt } = this.versions;
    const each = <T>(entry: (channel: string) => T) => Object.fromEntries(CHANNELS.map((name) => [name, entry(name)]));
    const offer = (version: string, file: string, kind: string): object => ({
      version,
      url: `https://${this.host}/${FOLDER}app-updates/${file}`,
      sha256: this.digest(kind),
    });
    return {
      'app-updates/app-version.txt': () => ({
        [BUILD]: each((channel) => ({
          wgt: offer(wgt, `${channel}.wgt`, 'wgt'),
          apk: offer(apk, `${BUILD}.apk`, 'apk'),
        })),
      }),
      'auto-updates/wgt-version.txt': () =>
        each(() => ({ appWgtVersion: wgt, appVersion: apk, sha256: this.digest('wgt') })),
      'auto-updates/version.txt': () => ({
        ...each(() => wgt),
        ...Object.fromEntries(CHANNELS.map((name) => [`${name}_sha256`, this.digest('pass.zip')])),
      }),
    };
  }

  private packageFile(): () => object {
    return () => ({ version: this.versions.apk, sha256: this.digest('apk') });
  }

  private digest(kind: string): string {
    return createHash('sha256').update(this.archive(kind)).digest('hex');
  }

  private archive(kind: string): Uint8Array {
    const makes: Readonly<Record<string, Make>> = {
      apk: () => zipSync({ version: strToU8(this.versions.apk) }, { mtime: AT }),
      wgt: () => this.bundle([['manifest.json', strToU8(JSON.stringify({ version: this.versions.wgt }))]]),
      'pass.zip': () => this.bundle([]),
    };
    if (!this.made.has(kind)) this.made.set(kind, makes[kind]!());
    return this.made.get(kind)!;
  }

  /** The built pages with the editor's as the first; without a build, one page that names the version. */
  private bundle(more: readonly Packed[]): Uint8Array {
    const { pages } = this;
    const editor = pages && join(pages, 'static/edit/index.html');
    const files: Packed[] =
      pages && existsSync(editor!)
        ? presentFiles(pages).map((file): Packed => [file, readFileSync(join(pages, file))])
        : [];
    const start = files.length ? readFileSync(editor!) : strToU8(`<!doctype html><title>${this.versions.wgt}</title>`);
    return zipSync(Object.fromEntries([...files, ['index.html', start], ...more]), { mtime: AT });
  }
}
