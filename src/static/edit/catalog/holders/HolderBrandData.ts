import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { BrandData } from '../products/BrandData';

/** The loaded brands and the chosen one. */
export class HolderBrandData {
  data: BrandData | null = null;
  list = new KeyedCollection<BrandData>();

  // The brands of each kind of list, as the server orders them.
  collectList: BrandData[] = [];
  channelList: BrandData[] = [];
  storeList: BrandData[] = [];
  collectLoaded = false;
  channelLoaded = false;
  storeLoaded = false;
  /** The one that is shown. */
  currentList: BrandData[] | null = null;

  /** What the session was started with; none for an empty id or "0". */
  brandID: string | null = '';

  // The last page that was loaded.
  currPage = 0;
  totalPage = 0;
  total = 0;
}
