import { PreviewEnv } from '../PreviewEnv';
import { LinkCache, type ModelLink } from './LinkCache';
import { PreviewUtil } from './PreviewUtil';

const is3ds = (url: string): boolean => /\.3ds/i.test(url);

/** A published model on its way from the server. */
export class ModelFile {
  private static prepared: ModelFile | undefined;

  /** Where the model turned out to be. */
  readonly link: Promise<ModelLink>;
  readonly body: Promise<Uint8Array>;
  /** Gets the whole percentage that has come, as long as the file's length is known. */
  onProgress: (percent: number) => void = () => {};
  private readonly aborter = new AbortController();

  private constructor(private readonly url: string) {
    this.link = this.findLink();
    this.body = this.link.then(({ link }) => this.download(link));
    // Without this, a failure would count as unhandled while nothing waits for the file yet.
    this.body.catch(() => {});
  }

  /** Sets out for a model that will be opened soon. Ends when its download has begun, or failed. */
  static async prepare(url: string): Promise<void> {
    ModelFile.prepared = new ModelFile(url);
    await ModelFile.prepared.link.catch(() => {});
  }

  static open(url: string): ModelFile {
    const { prepared } = ModelFile;
    ModelFile.prepared = undefined;
    if (prepared?.url === url) return prepared;
    prepared?.abort();
    return new ModelFile(url);
  }

  abort(): void {
    this.aborter.abort();
  }

  /** What the page knows about the model, or finds out now. */
  private async findLink(): Promise<ModelLink> {
    const { url } = this;
    const cache = LinkCache.getInstance();
    const key = is3ds(url) ? url : url.replace(/\.(glb|zip)/i, '');
    const known = cache.getUrl(key);
    if (known) return known;

    const isZip = !is3ds(url) && (await this.exists(`${key}.zip`));
    const { name, path } = PreviewUtil.getUrlPath(is3ds(url) ? url : `${key}${isZip ? '.zip' : '.glb'}`);
    const entry = { path, name, link: `${path}${name}?v=${Math.random()}`, isZip };
    cache.setUrl(key, entry);
    return entry;
  }

  /** A server may keep a model packed, plain or both ways. */
  private async exists(url: string): Promise<boolean> {
    const reply = await this.ask(url, 'HEAD');
    await reply.text(); // browsers take an answer that nobody reads for a broken one
    if (reply.status !== 200 && reply.status !== 404) throw new Error(`${url}: ${reply.status}`);
    return reply.status === 200;
  }

  private async download(link: string): Promise<Uint8Array> {
    const reply = await this.ask(link);
    if (reply.status !== 200) throw new Error(`${link}: ${reply.status}`);
    const total = Number(reply.headers.get('content-length'));
    const parts: Uint8Array[] = [];
    let loaded = 0;
    const reader = reply.body!.getReader();
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value);
      loaded += part.value.length;
      if (total > 0) this.onProgress(Math.min(Math.floor((loaded / total) * 100), 100));
    }
    const body = new Uint8Array(loaded);
    parts.reduce((at, part) => (body.set(part, at), at + part.length), 0);
    return body;
  }

  /** Links come from outside: what they name is asked for at known servers only. */
  private async ask(url: string, method = 'GET'): Promise<Response> {
    const link = PreviewUtil.getLink(url);
    if (!PreviewEnv.isKnown(link)) throw new Error(`${link} is on no known server`);
    return fetch(link, { method, credentials: 'omit', signal: this.aborter.signal });
  }
}
