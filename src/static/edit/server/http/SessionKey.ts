import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { flashvars } from '@edit/framework/session/flashvars';
import { isOn } from '@phone/settings/hosts';
import type { Fields } from './request';

/** Keeps the session key among the session's own servers: addresses in plans and catalogs may lead anywhere. */
export class SessionKey extends NoInstance {
  static isFor(url: string): boolean {
    const { cvnHost, erpHost, loginHost } = flashvars;
    const config = DWConfig.instance as DWConfig | undefined; // the page asks servers before there is one
    return isOn(url, [cvnHost, erpHost, loginHost, config?.cvnHost ?? null, config?.erpHost ?? null]);
  }

  /** The fields as they may go to the address. */
  static guard(url: string, fields: Fields): Fields {
    if (!('key' in fields) || SessionKey.isFor(url)) return fields;
    const { key, ...rest } = fields;
    return rest;
  }

  /** The fields with the key, where the address may have it and takes one. */
  static add(url: string, fields: Fields, key: string | null, ...without: string[]): Fields {
    if (!key || without.some((part) => url.includes(part))) return SessionKey.guard(url, fields);
    return SessionKey.guard(url, { ...fields, key });
  }
}
