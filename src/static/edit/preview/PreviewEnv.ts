import { isOn, knownServers, originOf } from '@phone/settings/hosts';
import { getQueryString } from './query';

const list = (text: string | undefined): string[] =>
  (text ?? '')
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean);

const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])$/;

/** Where the page runs, and what it was opened for. */
export abstract class PreviewEnv {
  /** The server of all requests, without a closing slash. */
  static get getHost(): string {
    const host = PreviewEnv.queryHost;
    if (host) return host;
    const { origin } = window.location;
    if (/^https?:\/\/192\.168\./.test(origin)) {
      console.error('测试环境需添加host参数');
      return '';
    }
    return PreviewEnv.ownHost;
  }

  /** The same for calls that don't care for test networks. */
  static get getShortHost(): string {
    return PreviewEnv.queryHost || PreviewEnv.ownHost;
  }

  /** Whether a store's own server answers; else it is the platform. */
  static get isERP(): boolean {
    const host = PreviewEnv.getHost;
    return !list(import.meta.env.VITE_3D_HOSTS as string | undefined).some((name) => host.includes(name));
  }

  /** Whether all windows of an order are shown. */
  static get isMore(): boolean {
    return getQueryString('orderId') !== '';
  }

  /** "2027/01/05 09:30" */
  static formatTimer(milliseconds: number): string {
    const time = new Date(milliseconds);
    const two = (value: number): string => String(value).padStart(2, '0');
    const day = [time.getFullYear(), two(time.getMonth() + 1), two(time.getDate())].join('/');
    return `${day} ${two(time.getHours())}:${two(time.getMinutes())}`;
  }

  /**
   * A link can name any server, and the page would send it what its visitor types. So only the page's own server and
   * those of the build's settings are ever asked.
   */
  static isKnown(address: string): boolean {
    const origin = originOf(address);
    if (!origin) return false;
    const { hostname, port } = new URL(origin);
    const own = window.location;
    const isSameMachine = port === own.port && LOOPBACK.test(hostname) && LOOPBACK.test(own.hostname);
    return isSameMachine || isOn(origin, knownServers());
  }

  private static get queryHost(): string {
    const host = getQueryString('host').replace(/\/+$/, '');
    return PreviewEnv.isKnown(host) ? host : '';
  }

  private static get ownHost(): string {
    const { origin } = window.location;
    // Without its port; a name that only contains ".com" belongs to somebody else.
    return /^https?:\/\/[^/:]+\.com(?=:|$)/.exec(origin)?.[0] ?? origin;
  }
}
