import type { Channel } from './Channel';
import type { PageStack } from './PageStack';
import type { Databases } from './SqlDatabases';

/** Texts by key. They outlive a restart, and last written wins. */
export interface TextStorage {
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
  clear(): void;
  keys(): string[];
  /** Where the app can be open twice: takes over a newer session of the same account. False when there is none. */
  takeNewerSession?(): boolean;
}

/** Where the system keeps passwords. */
export interface Credentials {
  read(place: string): Promise<string | null>;
  save(place: string, user: string, password: string): Promise<void>;
}

/** The box that the app fills, in pixels. */
export interface Screen {
  readonly width: number;
  readonly height: number;
  readonly statusBarHeight: number;
  /** What the phone's own bars and corners cover at each side. */
  readonly insets: { readonly top: number; readonly right: number; readonly bottom: number; readonly left: number };
}

export type Orientation = 'portrait-primary' | 'landscape-primary';

export interface ScreenControl {
  /** Reactive: it follows the window and the orientation. */
  readonly current: Screen;
  /** The window stays upright although landscape is wanted, so the app draws itself turned by 90 degrees. */
  readonly isTurned: boolean;
  readonly orientation: Orientation;
  lock(orientation: Orientation): void;
  unlock(): void;
  setFullScreen(on: boolean): void;
}

export interface HttpWish {
  readonly method: 'GET' | 'POST' | 'HEAD';
  readonly url: string;
  readonly headers?: Readonly<Record<string, string>>;
  readonly body?: string;
  /** In ms, beside the time that the body takes on its way. */
  readonly timeout?: number;
}

export interface UploadWish {
  readonly url: string;
  readonly fields: Readonly<Record<string, string>>;
  /** Paths of the phone's files by the name of their part. */
  readonly files: Readonly<Record<string, string>>;
  /** In ms, beside the time that the files take on their way. */
  readonly timeout?: number;
}

/** Whatever its status: only a missing answer rejects, with a message for the user. */
export interface HttpReply {
  readonly status: number;
  readonly text: string;
}

/**
 * The phone's files. A path begins with its area: "_www" the app's own (read only), "_doc" its private documents,
 * "_documents" and "_downloads" the public ones. Failures reject with a message.
 */
export interface Files {
  read(path: string): Promise<Blob>;
  /** Makes the folders on the way, and replaces the whole file. Done when the content is stored. */
  write(path: string, content: Blob | string): Promise<void>;
  /** A file, or a folder with all that is in it. */
  remove(path: string): Promise<void>;
  /** A file or a folder; what stood at the new place is replaced at once with it. */
  move(from: string, to: string): Promise<void>;
  /** The paths in a folder. */
  list(folder: string): Promise<string[]>;
  exists(path: string): Promise<boolean>;
  /** The system's own path of a file. */
  fullPath(path: string): string;
  /** For pictures and pages that are shown. Rejects where the system can't show it; revoke it when it is done with. */
  toAddress(path: string): Promise<string>;
}

export interface ImageShrink {
  readonly from: string;
  readonly to: string;
  /** Of both sides, "50%". */
  readonly scale: string;
  /** 0 to 1. */
  readonly quality: number;
}

export interface Share {
  readonly title: string;
  readonly summary?: string;
  readonly href: string;
  readonly imageUrl?: string;
}

export interface AppInfo {
  readonly id: string;
  readonly name: string;
  readonly version: string;
  /** Of the pages and scripts, which are updated apart from the app. */
  readonly bundleVersion: string;
}

export interface Question {
  readonly title?: string;
  readonly content: string;
  /** Without it the user can only agree. */
  readonly showCancel?: boolean;
}

/** What the app asks of the phone that it runs on. Only `platform/` knows what that phone really is. */
export interface Phone {
  /** "ios", "android", or another one in lower case. */
  readonly system: string;
  /** "MODEL, system and version" for people. */
  readonly device: string;
  readonly app: AppInfo;

  readonly storage: TextStorage;
  readonly credentials: Credentials;
  readonly files: Files;
  readonly databases: Databases;
  readonly screen: ScreenControl;
  readonly pages: PageStack;
  /** Between pages. */
  readonly events: Channel;

  request(wish: HttpWish): Promise<HttpReply>;
  upload(wish: UploadWish): Promise<HttpReply>;
  /** Stores an answer as a file, whatever its status. */
  download(url: string, path: string): Promise<{ readonly status: number }>;

  toast(text: string): void;
  /** Takes back the last message, which no longer holds. */
  hideToast(): void;
  /** True when the user agrees. Questions wait for each other. */
  ask(question: Question): Promise<boolean>;
  showLoading(text: string): void;
  hideLoading(): void;

  /** Paths of pictures that the user picks, none when they give up. @param anyKind also other files */
  chooseImages(count: number, anyKind?: boolean): Promise<string[]>;
  /** Writes a smaller JPEG; a file that stands there already is a failure. */
  shrinkImage(wish: ImageShrink): Promise<void>;
  share(link: Share): Promise<void>;
  call(phoneNumber: string): void;
  onLowMemory(listener: () => void): void;
  /** Called when the server can be reached again. @returns takes the listener off again */
  onReconnect(listener: () => void): () => void;

  /** A browser always has the newest pages, and no place for packages. */
  readonly canInstall: boolean;
  /** Installs an app package or a bundle of pages. Rejects where the system can't. */
  install(path: string): Promise<void>;
  restart(): void;
}

/** The phone at hand. Start-up sets it before anything else runs, and each test its own. */
export let phone: Phone;

export function setPhone(next: Phone): void {
  phone = next;
}
export type { BackGuard, OpenPage, PageOptions } from './PageStack';
