import { BrandType } from '@edit/codes/BrandType';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { BomData } from '../products/BomData';
import type { BrandData } from '../products/BrandData';
import type { ModelingData } from '../products/ModelingData';
import type { ModelingTypeData } from '../products/ModelingTypeData';
import { ModelingUtil } from '../products/ModelingUtil';
import type { ProductData } from '../products/ProductData';

const MORE = 99;
const SPLITS = Array.from({ length: 12 }, (_, i) => i + 1);

/** The window library's browser: its filters and the page it shows. */
export class HolderModelingData {
  /** Stands for all categories of the second level. */
  emptyTypeLevel2 = ModelingUtil.createEmptyModelingType(2);
  types: ModelingTypeData[] = [this.emptyTypeLevel2];
  /** Those that a saved model may be put in. */
  typesSave: ModelingTypeData[] | null = null;
  typeMap = new KeyedCollection<ModelingTypeData>();

  list: ModelingData[] = [];
  /** Stands for no model. */
  empty = ModelingUtil.createEmptyModeling();
  /** The model that the plan was opened from; start-up sets it. */
  data: ModelingData | null = null;
  /** What the session was started with; none for an empty id or "0". */
  modelingID: string | null = '';

  page = 1;
  /** Pages. */
  total = 1;
  /** Models. */
  count = 0;

  /** Partitions: 0 for any number, 99 for more than 12. */
  split = 0;
  splits: number[] = [0, ...SPLITS, MORE];
  splitsSave: string[] = [...SPLITS.map(String), '更多'];
  sorter = 'sn_descend';
  brandType: string = BrandType.CHANNEL;
  brand: BrandData | null = null;
  bom: BomData | null = null;
  product: ProductData | null = null;
  // One category for each level; one with the id "0" is no filter.
  type1: ModelingTypeData | null = null;
  type2: ModelingTypeData | null = null;
  type3: ModelingTypeData | null = null;
}
