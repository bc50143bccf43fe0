import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { ProductData } from '../products/ProductData';

/** The loaded products and the chosen one. */
export class HolderProductData {
  data: ProductData | null = null;
  list = new KeyedCollection<ProductData>();
  /** What the session was started with; none for an empty id or "0". */
  productID: string | null = '';
}
