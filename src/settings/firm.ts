import { readHosts } from './hosts.ts';

type Settings = Readonly<Record<string, string | undefined>>;

/** The firm that offers the product, from the settings of the build. */
export const readFirm = (settings: Settings) => ({
  name: settings.VITE_FIRM_NAME || '栎岸',
  /** What the QR code of its public account holds: an address, or else the name, by which the account is found, too. */
  publicAccount: settings.VITE_PUBLIC_ACCOUNT_URL || settings.VITE_FIRM_NAME || '栎岸',
  /** Address of a picture. Without one there is the product's own mark. */
  logo: settings.VITE_FIRM_LOGO || '',
  servicePhone: settings.VITE_SERVICE_PHONE || '400-000-0000',
  salesPhone: settings.VITE_SALES_PHONE || '400-000-0001',
  /** Addresses of the two agreements; without them they are on the server for phones. */
  terms: settings.VITE_TERMS_URL || '',
  privacy: settings.VITE_PRIVACY_URL || '',
});

export const firm = readFirm(import.meta.env ?? {});

export type Agreement = 'terms' | 'privacy';
const FILES: Readonly<Record<Agreement, string>> = { terms: 'useragreement.html', privacy: 'private.html' };

/** @param isOwn the firm's own stores have other ones, unless the settings name both */
export const agreementAddress = (agreement: Agreement, isOwn = false): string =>
  firm[agreement] || `${readHosts().webHost}update_app1/${isOwn ? 'pellora_' : ''}${FILES[agreement]}`;
