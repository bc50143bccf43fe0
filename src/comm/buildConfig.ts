import { firm } from '@phone/settings/firm';
import { appConfig } from './appConfig';

const env: Partial<ImportMetaEnv> = import.meta.env ?? {};

/** Whom the build is for. */
export const buildConfig = {
  /** The only store that signs in here; empty for all. */
  store_id: env.VITE_APP_STORE_ID || '',
  /** The store whose builds move orders on past the intention; empty for none. */
  advancing_store_id: env.VITE_APP_ADVANCING_STORE_ID || '',
  /** The store whose builds ask for no region of customers; empty for none. */
  regionless_store_id: env.VITE_APP_REGIONLESS_STORE_ID || '',
  store_name: env.VITE_APP_STORE_NAME || firm.name,
  app_name: 'Ostrel',
  /** Names the build in the list of updates. */
  app_ico: 'pellora',
  Appid: env.VITE_APP_ID || 'ostrel',
  /** Address of the firm's server before anybody has signed in, ending with "/". */
  erp_url: appConfig.erpHost,
  copyRight_name: firm.name,
  /** The notice before the name. */
  copyRight: 'Copyright © 2024-2027',
  hotline: firm.servicePhone,
  /** Before somebody has bought the app, and after. */
  phones: [firm.salesPhone, firm.servicePhone] as const,
  /** Takes what members suggest; empty when nothing does. */
  suggestionUrl: env.VITE_SUGGESTION_URL || '',
  /** The firm's channel; empty for the default one. */
  ditid: env.VITE_APP_CHANNEL || '',
  /** Shared when a page names no link. */
  shareUrl: env.VITE_SHARE_URL || appConfig.loginHost,
};
