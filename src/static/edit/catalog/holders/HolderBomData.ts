import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { BomData } from '../products/BomData';

/** The loaded series and the chosen one. */
export class HolderBomData {
  data: BomData | null = null;
  list = new KeyedCollection<BomData>();
  /** What the session was started with; none for an empty id or "0". */
  bomID: string | null = '';
}
