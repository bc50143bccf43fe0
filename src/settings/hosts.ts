/** Addresses of the servers, ending with "/", and the store that is shown without another choice. */
export interface Hosts {
  /** The platform. */
  cvnHost: string;
  /** The store's own server, until the store's record names another. */
  erpHost: string;
  /** Accounts and sign-in. */
  loginHost: string;
  /** The pages for phones, and updates of the app. */
  webHost: string;
  /** Models whose address names no server. */
  modelHost: string;
  /** Where errors of pages are collected. */
  errorHost: string;
  /** Prints reports; empty where the store's own server does. */
  reportHost: string;
  /** Further servers that an address may name. */
  others: readonly string[];
  storeID: string;
}

/** Commas part the addresses of a setting. */
const list = (text = ''): string[] =>
  text
    .split(',')
    .map((address) => address.trim())
    .filter(Boolean)
    .map((address) => address.replace(/\/*$/, '/'));

/** From the settings of the build. Without any, the server that answers the page answers everything. */
export function readHosts(): Hosts {
  const env: Partial<ImportMetaEnv> = import.meta.env ?? {};
  const own = typeof window === 'undefined' ? '' : `${window.location.origin}/`;
  const [loginHost = own] = list(env.VITE_LOGIN_HOST);
  const [cvnHost = own] = list(env.VITE_CVN_HOST);
  const [erpHost = own] = list(env.VITE_ERP_HOST);
  const [webHost = loginHost] = list(env.VITE_WEB_HOST);
  const [modelHost = own] = list(env.VITE_MODEL_HOST);
  const [errorHost = own] = list(env.VITE_ERROR_HOST);
  const [reportHost = ''] = list(env.VITE_REPORT_HOST);
  return {
    cvnHost,
    erpHost,
    loginHost,
    webHost,
    modelHost,
    errorHost,
    reportHost,
    others: list(env.VITE_OTHER_HOSTS),
    storeID: env.VITE_STORE_ID || '125',
  };
}

/** Scheme, host and port of a web address, and nothing for any other one or one with a user in it. */
export function originOf(address: string): string | null {
  try {
    const { protocol, username, password, origin } = new URL(address);
    return /^https?:$/.test(protocol) && !username && !password ? origin : null;
  } catch {
    return null;
  }
}

/** Whether an address leads to one of these servers. */
export function isOn(address: string, servers: readonly (string | null)[]): boolean {
  const origin = originOf(address);
  return origin !== null && servers.some((server) => server && originOf(server) === origin);
}

/**
 * The page's own server and all that the build names. No other server is told anything, listened to or loaded from,
 * whatever an address says.
 */
export function knownServers({ storeID: _, others, ...hosts }: Hosts = readHosts()): string[] {
  const own = typeof window === 'undefined' ? '' : window.location.origin;
  return [own, ...Object.values(hosts), ...others];
}
