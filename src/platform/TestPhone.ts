import { reactive } from 'vue';
import { Channel } from './Channel';
import { MemoryFileStore } from './FileStore';
import { FileTree } from './FileTree';
import { PageStack } from './PageStack';
import { SqlDatabases } from './SqlDatabases';
import type {
  AppInfo,
  Credentials,
  HttpReply,
  HttpWish,
  ImageShrink,
  Orientation,
  Phone,
  Question,
  Screen,
  ScreenControl,
  Share,
  TextStorage,
  UploadWish,
} from './Phone';

class MemoryStorage extends Map<string, string> implements Omit<TextStorage, 'keys' | 'clear'> {
  getItem = (key: string): string | null => this.get(key) ?? null;
  setItem = (key: string, text: string): void => void this.set(key, text);
  removeItem = (key: string): void => void this.delete(key);
}

/** What a server answers: a body, or nothing for a lost connection. */
type Answer = (wish: HttpWish & Partial<UploadWish>) => unknown;

/** A phone without a screen. It notes what it is asked for, and answers as the test says. */
export class TestPhone implements Phone {
  system = 'android';
  device = 'test';
  app: AppInfo = { id: 'test', name: 'Ostrel', version: '1.0.0', bundleVersion: '1.0.75' };

  private readonly texts = new MemoryStorage();
  readonly storage: TextStorage = {
    getItem: this.texts.getItem,
    setItem: this.texts.setItem,
    removeItem: this.texts.removeItem,
    clear: () => this.texts.clear(),
    keys: () => [...this.texts.keys()],
  };
  /** Passwords by place. */
  readonly passwords: Record<string, string> = {};
  readonly credentials: Credentials = {
    read: async (place) => this.passwords[place] ?? null,
    save: async (place, _user, password) => void (this.passwords[place] = password),
  };
  /** The app's own files by their path in "_www". */
  readonly resources: Record<string, Blob> = {};
  readonly fileStore = new MemoryFileStore();
  readonly files = new FileTree(this.fileStore, async (path) => this.resources[path] ?? null);
  readonly databases = new SqlDatabases(this.files, async () => (await import('sql.js')).default());
  readonly screen = new TestScreen();
  readonly pages = new PageStack();
  readonly events = new Channel();

  readonly requests: (HttpWish & Partial<UploadWish>)[] = [];
  readonly toasts: string[] = [];
  readonly questions: Question[] = [];
  readonly shared: Share[] = [];
  readonly canInstall: boolean = true;
  readonly installed: string[] = [];
  readonly calls: string[] = [];
  loading: string | null = null;
  restarts = 0;
  /** What the user answers. */
  agrees = true;
  /** What the user picks. */
  images: string[] = [];

  /** @param answer the servers; a text goes out as it is, anything else as JSON, an error is a lost connection */
  constructor(public answer: Answer = () => new Error('offline')) {}

  async request(wish: HttpWish & Partial<UploadWish>): Promise<HttpReply> {
    this.requests.push(wish);
    const body = await this.answer(wish);
    if (body instanceof Error) throw body;
    return { status: 200, text: typeof body === 'string' ? body : JSON.stringify(body) };
  }

  upload(wish: UploadWish): Promise<HttpReply> {
    return this.request({ method: 'POST', ...wish });
  }

  async download(url: string, path: string): Promise<{ status: number }> {
    this.requests.push({ method: 'GET', url });
    const body = await this.answer({ method: 'GET', url });
    if (body instanceof Error) throw body;
    if (body == null) return { status: 404 };
    await this.files.write(path, body as Blob | string);
    return { status: 200 };
  }

  toast(text: string): void {
    this.toasts.push(text);
  }

  hideToast(): void {}

  async ask(question: Question): Promise<boolean> {
    this.questions.push(question);
    return this.agrees;
  }

  showLoading(text: string): void {
    this.loading = text;
  }

  hideLoading(): void {
    this.loading = null;
  }

  async chooseImages(count: number): Promise<string[]> {
    return this.images.slice(0, count);
  }

  async shrinkImage({ from, to, scale, quality }: ImageShrink): Promise<void> {
    if (await this.files.exists(to)) throw new Error('文件已存在');
    await this.files.read(from);
    await this.files.write(to, `${from} ${scale} ${quality}`);
  }

  async share(link: Share): Promise<void> {
    this.shared.push(link);
  }

  call(phoneNumber: string): void {
    this.calls.push(phoneNumber);
  }

  onLowMemory(): void {}

  onReconnect(listener: () => void): () => void {
    return this.events.on('reconnect', listener);
  }

  /** The network is back. */
  reconnect(): void {
    this.events.emit('reconnect');
  }

  async install(path: string): Promise<void> {
    await this.files.read(path);
    this.installed.push(path);
  }

  restart(): void {
    this.restarts++;
  }
}

class TestScreen implements ScreenControl {
  current: Screen = reactive({
    width: 390,
    height: 844,
    statusBarHeight: 47,
    insets: { top: 47, right: 0, bottom: 34, left: 0 },
  });
  isTurned = false;
  isFull = false;
  locked: Orientation | null = null;

  get orientation(): Orientation {
    return this.locked ?? 'portrait-primary';
  }

  lock(orientation: Orientation): void {
    this.locked = orientation;
  }

  unlock(): void {
    this.locked = null;
  }

  setFullScreen(on: boolean): void {
    this.isFull = on;
  }
}
