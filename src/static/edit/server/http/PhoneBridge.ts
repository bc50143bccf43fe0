import { NoInstance } from '@edit/framework/core/NoInstance';

/** Goes between a page and the screen of the phone app that shows it. */
export interface BridgeMessage {
  readonly action: string;
  readonly param?: unknown;
}

export interface PhoneRequest {
  readonly method: 'GET' | 'POST';
  readonly url: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
  /** In ms. */
  readonly timeout: number;
}

/** What the phone app offers the pages that it shows. */
export interface PhoneApp {
  /** The phone's own HTTP, where it has one; else the page asks by itself. Rejects when no answer comes. */
  request?(wish: PhoneRequest): Promise<{ readonly status: number; readonly text: string }>;
  /** To the screen that shows the page. */
  post(message: BridgeMessage): void;
  /** Has the user sign in again, over the page. Answers whether somebody has. */
  signIn?(reason: string): Promise<boolean>;
}

/** The way from the page to the phone app around it. */
export class PhoneBridge extends NoInstance {
  /** None in a browser of its own. The page sets it before the editor starts. */
  static app: PhoneApp | null = null;

  static get hasRequests(): boolean {
    return !!PhoneBridge.app?.request;
  }
}
