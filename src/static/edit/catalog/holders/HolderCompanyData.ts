import type { CompanyData } from '../business/CompanyData';

/** Accounts seen as companies. */
export class HolderCompanyData {
  data: CompanyData | null = null;
  list: CompanyData[] = [];
}
