import { type Hosts, isOn, knownServers, readHosts } from '@phone/settings/hosts';
import { assign } from '../records/assign';
import { NoInstance } from '../core/NoInstance';
import { flashvars, type Flashvars } from './flashvars';
import { StorageUtil } from './StorageUtil';

/** Reads what the page was opened with: from its address, else from what an earlier page has stored. */
export class Boot extends NoInstance {
  /** Fills the shared record. Runs once, before the rest of the editor. */
  static start(hosts: Hosts = readHosts()): Flashvars {
    assign(flashvars, {
      cvnHost: hosts.cvnHost,
      erpHost: Boot.getErpHost(Boot.getQueryString('erpHost'), hosts.erpHost, hosts),
      loginHost: hosts.loginHost,
      reportHost: hosts.errorHost.slice(0, -1),
      key: Boot.initData('key') || null,
      store_id: Boot.initData('store_id') || hosts.storeID,
      path: Boot.getPath(hosts),
    });
    for (const name of ['orderid', 'plan_id', 'brand_id', 'sys_id', 'pro_id', 'distribution_id'] as const)
      flashvars[name] = Boot.initData(name) ?? '';

    const { local } = StorageUtil;
    if (flashvars.key !== local.getItem('key')) local.removeItem('clerk_id'); // the clerk of a new session isn't known yet
    if (Number(Boot.getQueryString('clear')) === 1) StorageUtil.clear();
    if (flashvars.key) StorageUtil.keep('key', flashvars.key);
    else local.removeItem('key');
    StorageUtil.keep('erpHost', flashvars.erpHost);
    StorageUtil.keep('distribution_id', flashvars.distribution_id);
    if (kept()) window.history.replaceState(null, '');
    return flashvars;
  }

  /** A value of the page's address; the name counts in any case. */
  static getQueryString(name: string): string | null {
    for (const pair of (kept() ?? window.location.search).slice(1).split('&')) {
      const [key = '', ...rest] = pair.split('=');
      if (rest.length && key.toLowerCase() === name.toLowerCase()) return unescapeText(rest.join('='));
    }
    return null;
  }

  /** A stored value. Earlier versions wrote missing ones as the text "null". */
  static readData(key: string): string | null {
    const text = StorageUtil.read(key);
    return text === 'null' || text === 'undefined' ? null : text;
  }

  static initData(key: string): string | null {
    return Boot.getQueryString(key) || Boot.readData(key);
  }

  /**
   * The session key goes to this server, so that an address may only name one of our own, or the one that the signed-in
   * store uses.
   */
  static getErpHost(value: string | null, def: string, hosts: Hosts = readHosts()): string {
    const host = decode(value ?? '');
    return Boot.own(host, hosts) || (host && host === Boot.readData('erpHost') ? host : def);
  }

  /** The page that hosts the editor, when one of our servers has it. */
  static getPath(hosts: Hosts = readHosts()): string {
    return Boot.own(decode(Boot.getQueryString('path') ?? ''), hosts);
  }

  /** The address when it is on one of our servers, else an empty text. Only such pages are opened. */
  static own(address: string, hosts: Hosts = readHosts()): string {
    return isOn(address, knownServers(hosts)) ? address : '';
  }
}

/** Undoes the old way of escaping: "%" and two digits, or "%u" and four. */
function unescapeText(text: string): string {
  return text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_all, long?: string, short?: string) =>
    String.fromCharCode(parseInt(long ?? short!, 16)),
  );
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text; // a "%" that stands for itself
  }
}

/** The page takes the session key out of its address at once, and keeps what stood there until the start. */
const kept = (): string | undefined => (window.history.state as { readonly search?: string } | null)?.search;
