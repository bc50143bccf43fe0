import { isPage } from '@shared/requests/isPage';
import { sendingTime } from '@shared/requests/sendingTime';
import { BrowserFileStore } from './FileStore';
import { BrowserHistory } from './BrowserHistory';
import { BrowserMessages } from './BrowserMessages';
import { BrowserScreen } from './BrowserScreen';
import { BrowserStorage } from './BrowserStorage';
import { Channel } from './Channel';
import { chooseFiles, shrinkPicture } from './browserPictures';
import { FileTree } from './FileTree';
import { leaveEditor } from './leaveEditor';
import { PageStack } from './PageStack';
import { Reconnection } from './Reconnection';
import { SqlDatabases } from './SqlDatabases';
import type {
  AppInfo,
  Credentials,
  HttpReply,
  HttpWish,
  ImageShrink,
  Phone,
  Question,
  Share,
  UploadWish,
} from './Phone';

/** In ms. */
const TIMEOUT = 60_000;

function readSystem(): string {
  const { userAgent, maxTouchPoints } = navigator;
  if (/iPhone|iPad|iPod/.test(userAgent) || (userAgent.includes('Macintosh') && maxTouchPoints > 1)) return 'ios';
  return /Android/.test(userAgent) ? 'android' : 'web';
}

/** Any browser in the place of a phone. */
export class BrowserPhone implements Phone {
  readonly system = readSystem();
  readonly device = navigator.userAgent;
  readonly storage = new BrowserStorage(leaveEditor);
  readonly screen = new BrowserScreen();
  readonly events = new Channel();
  readonly pages: PageStack;
  readonly files = new FileTree(new BrowserFileStore(), async (path) => {
    const answer = await fetch(new URL(path, document.baseURI));
    return answer.ok ? answer.blob() : null;
  });
  readonly databases = new SqlDatabases(this.files, async () => (await import('./loadSql')).loadSql());
  /** The browser's own manager keeps passwords, and fills them in when the user wants it to. */
  readonly credentials: Credentials = { read: async () => null, save: async () => {} };

  private readonly history: BrowserHistory;
  private readonly messages = new BrowserMessages();
  private readonly reconnection = new Reconnection();

  /** @param isOwn whether a web page is on one of our servers */
  constructor(
    readonly app: AppInfo,
    private readonly entry: string,
    isOwn: (address: string) => boolean,
  ) {
    this.history = new BrowserHistory(isOwn);
    this.pages = new PageStack(this.history, entry);
  }

  /** Opens the pages that were open before a reload, else the one of the address or the first one. */
  start(): void {
    this.history.start(this.pages, this.entry);
  }

  async request({ url, timeout, ...init }: HttpWish): Promise<HttpReply> {
    return this.read(await this.load(url, init, timeout));
  }

  /** A photo may be nowhere else: the browser asks before a reload breaks it off. */
  async upload({ url, fields, files, timeout }: UploadWish): Promise<HttpReply> {
    const unload = (event: Event): void => event.preventDefault();
    window.addEventListener('beforeunload', unload);
    try {
      const body = new FormData();
      for (const [name, value] of Object.entries(fields)) body.append(name, value);
      for (const [name, path] of Object.entries(files))
        body.append(name, await this.files.read(path), path.split('/').at(-1));
      return await this.read(await this.load(url, { method: 'POST', body }, timeout));
    } finally {
      window.removeEventListener('beforeunload', unload);
    }
  }

  async download(url: string, path: string): Promise<{ status: number }> {
    const answer = await this.load(url, {});
    await this.files.write(path, await answer.blob().catch(fail));
    return { status: answer.status };
  }

  toast(text: string): void {
    this.messages.toast(text);
  }

  hideToast(): void {
    this.messages.hideToast();
  }

  /** The back key is no answer. */
  async ask(question: Question): Promise<boolean> {
    const { top } = this.pages;
    const end = top && this.pages.guard(top, () => false);
    try {
      return await this.messages.ask(question);
    } finally {
      end?.();
    }
  }

  showLoading(text: string): void {
    this.messages.showLoading(text);
  }

  hideLoading(): void {
    this.messages.hideLoading();
  }

  async chooseImages(count: number, anyKind = false): Promise<string[]> {
    const all = await chooseFiles(anyKind ? '' : 'image/*', count > 1);
    const chosen = all.slice(0, count);
    if (all.length > count) this.toast(`只添加了前 ${count} 个文件`);
    const folder = `_doc/chosen/${Date.now()}`;
    const paths = chosen.map(({ name }, i) => `${folder}/${i}/${name.replace(/[\\/]/g, '_')}`);
    try {
      for (const [i, path] of paths.entries()) await this.files.write(path, chosen[i]!);
      return paths;
    } catch (error) {
      console.error(error);
      this.toast('无法保存所选文件，请检查存储空间'); // or a private window, where some browsers keep nothing
      return [];
    }
  }

  async shrinkImage({ from, to, scale, quality }: ImageShrink): Promise<void> {
    if (await this.files.exists(to)) throw new Error('文件已存在');
    await this.files.write(to, await shrinkPicture(await this.files.read(from), parseFloat(scale) / 100, quality));
  }

  async share({ title, summary, href }: Share): Promise<void> {
    if (navigator.share) return navigator.share({ title, text: summary, url: href });
    await navigator.clipboard.writeText(href);
    this.toast('链接已复制');
  }

  call(phoneNumber: string): void {
    window.location.href = `tel:${encodeURIComponent(phoneNumber)}`;
  }

  onLowMemory(): void {
    // Browsers don't tell.
  }

  onReconnect(listener: () => void): () => void {
    return this.reconnection.on(listener);
  }

  private async load(url: string, init: RequestInit, timeout = TIMEOUT): Promise<Response> {
    try {
      return await fetch(url, { ...init, signal: AbortSignal.timeout(timeout + sendingTime(init.body)) });
    } catch (error) {
      this.reconnection.doubt();
      return fail(error);
    }
  }

  private async read(answer: Response): Promise<HttpReply> {
    const text = await answer.text().catch(fail);
    if (isPage(text)) this.reconnection.doubt();
    return { status: answer.status, text };
  }

  readonly canInstall = false;

  async install(): Promise<void> {
    throw new Error('浏览器中无法安装更新');
  }

  restart(): void {
    window.location.reload();
  }
}

/** The browser's own message is for developers. */
function fail(error: unknown): never {
  const isLate = error instanceof DOMException && error.name === 'TimeoutError';
  throw new Error(isLate ? '请求超时，请稍后重试' : '网络连接失败，请检查网络', { cause: error });
}
