import { NoInstance } from '../core/NoInstance';

/** Characters handed to `fromCharCode` at once; more would exhaust the stack on a large plan. */
const CHUNK = 0x8000;

/** Standard Base64 of a text's UTF-8 bytes. */
export class Base64Util extends NoInstance {
  static encode(text: string): string {
    return Base64Util.encodeBytes(new TextEncoder().encode(text));
  }

  static encodeBytes(bytes: Uint8Array): string {
    const parts: string[] = [];
    for (let i = 0; i < bytes.length; i += CHUNK) parts.push(String.fromCharCode(...bytes.subarray(i, i + CHUNK)));
    return btoa(parts.join(''));
  }

  static decode(base64: string): string {
    return new TextDecoder().decode(Base64Util.decodeBytes(base64));
  }

  static decodeBytes(base64: string): Uint8Array<ArrayBuffer> {
    const text = atob(base64);
    const bytes = new Uint8Array(text.length);
    for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
    return bytes;
  }

  static encodeByteArray(_bytes: unknown): string {
    return '';
  }

  static decodeToByteArray(_text: string): void {}
}
