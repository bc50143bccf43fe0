import { NoInstance } from '@edit/framework/core/NoInstance';

/** Addresses as people and older pages write them. */
export class HTTPUtil extends NoInstance {
  /** With slashes only, and with a scheme unless it is empty. */
  static normalize(url: string): string {
    const address = url.replaceAll('\\', '/');
    return !address || address.startsWith('http') ? address : `http://${address}`;
  }
}
