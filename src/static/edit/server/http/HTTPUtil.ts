import { NoInstance } from '@edit/framework/core/NoInstance';

/** Addresses as people and older pages write them. */
export class HTTPUtil extends NoInstance {
  /** Labels that stand before a country's, as in "shop.com.cn", without being anybody's name. */
  static readonly URLFIX: readonly string[] = [
    'asia',
    'biz',
    'cc',
    'cn',
    'com',
    'edu',
    'gov',
    'info',
    'name',
    'net',
    'org',
    'tel',
    'tv',
    'tw',
    'us',
    'xxx',
  ];

  /** The part of the host that is registered as a whole; a numeric host and a single name stay as they are. */
  static getDomainName(url: string): string {
    const address = url.replaceAll('\\', '/').toLowerCase();
    const [host] = address.replace(/^([a-z][a-z\d+.-]*:)?\/\//, '').split(/[:/?#]/) as [string];
    const labels = host.split('.');
    if (/^\d+$/.test(labels.at(-1)!)) return host;
    const isShared = labels.slice(-2).every((label) => HTTPUtil.URLFIX.includes(label));
    return labels.slice(isShared ? -3 : -2).join('.');
  }

  /** With slashes only, and with a scheme unless it is empty. */
  static normalize(url: string): string {
    const address = url.replaceAll('\\', '/');
    return !address || address.startsWith('http') ? address : `http://${address}`;
  }

  /** Whether two addresses name the same resource: a slash or an empty mark at the end changes nothing. */
  static validateIdentical(a: string, b: string): boolean {
    const [one, other] = [a, b].map((url) => HTTPUtil.normalize(url).replace(/\/?#?$/, ''));
    return one === other;
  }
}
