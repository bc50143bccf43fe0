import type { StoreData } from '../business/StoreData';

/** The store that the editor runs for. */
export class HolderStoreData {
  /** What the session was started with. Without it nothing is loaded. */
  storeID: string | null = '';
  data: StoreData | null = null;
}
