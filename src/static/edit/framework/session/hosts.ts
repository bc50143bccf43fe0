/** Addresses of the servers, ending with "/", and the store that is shown without another choice. */
export interface Hosts {
  /** The platform. */
  cvnHost: string;
  /** The store's own server, until the store's record names another. */
  erpHost: string;
  /** Accounts and sign-in. */
  loginHost: string;
  /** Further servers that an address may name. */
  others: readonly string[];
  storeID: string;
}

/** From the settings of the build. Without any, the server that answers the page answers everything. */
export function readHosts(): Hosts {
  const env: Partial<ImportMetaEnv> = import.meta.env ?? {};
  const own = typeof window === 'undefined' ? '' : `${window.location.origin}/`;
  return {
    cvnHost: env.VITE_CVN_HOST || own,
    erpHost: env.VITE_ERP_HOST || own,
    loginHost: env.VITE_LOGIN_HOST || own,
    others: (env.VITE_OTHER_HOSTS || '').split(','),
    storeID: env.VITE_STORE_ID || '125',
  };
}
