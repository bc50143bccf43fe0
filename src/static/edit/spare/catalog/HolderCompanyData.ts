import type { CompanyData } from './CompanyData';

/** Accounts seen as companies. */
export class HolderCompanyData {
  data: CompanyData | null = null;
  list: CompanyData[] = [];
}
