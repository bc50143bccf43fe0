import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { DealerData } from '../business/DealerData';

/** The dealers and the one that the open plan is made for. */
export class HolderDealerData {
  data: DealerData | null = new DealerData({ discount: '1', store_discount: '1' });
  /** The current page. */
  list: DealerData[] = [];
  /** By store id. */
  listMap = new KeyedCollection<DealerData>();
  current = 1;
  /** Pages. */
  total = 1;
  /** Dealers. */
  count = 0;
  pageSize = 10;
  searkey = '';
  loaded = false;
  /** Neither the user nor a plan has chosen one: then a list that comes suggests its first. */
  undecided = true;
}
