import { NoInstance } from '@edit/framework/core/NoInstance';

/** A download that has ended; the path is one of the phone's. */
export interface Download {
  readonly status: number;
  readonly path: string;
}

/** What the phone app offers the pages in its web views, beside requests. */
export interface PhoneDevice {
  readonly appID: string;
  /** "2g" to "5g", "wifi", "ethernet"; anything else is no connection or an unknown one. */
  readonly connection: string;
  onConnectionChange(listener: () => void): void;
  onBackKey(listener: () => void): void;
  /** Shows a page in a web view of its own. */
  openView(id: string, url: string): void;
  /** Back to the phone's last screen. */
  goBack(): void;
  /** Opens one of the phone's screens above the page. */
  openPage(route: string, options?: Readonly<Record<string, string>>): void;
  /** False when no web view is left. */
  closeView(): boolean;
  quit(): void;
  restart(): void;
  version(): Promise<string>;
  download(url: string, folder: string): Promise<Download>;
  /** SHA-256 of a file, in hexadecimal digits. */
  digest(path: string): Promise<string>;
  /** Rejects with the phone's code and message. */
  install(path: string): Promise<void>;
  /** Puts a picture, given as a data URL, among the phone's own; one that is a browser has none. */
  savePicture?(url: string): Promise<void>;
  toast(text: string): void;
  alert(text: string): Promise<void>;
}

export class PhoneUtil extends NoInstance {
  /** None in a browser of its own. The page sets it before anything asks. */
  static device: PhoneDevice | null = null;

  /** An unknown connection counts as slow. */
  static get isSlow(): boolean {
    const { device } = PhoneUtil;
    return device !== null && !['4g', '5g', 'wifi', 'ethernet'].includes(device.connection);
  }
}
