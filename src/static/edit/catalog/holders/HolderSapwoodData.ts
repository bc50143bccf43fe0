import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { SapwoodData } from '../materials/SapwoodData';

/** The loaded edge materials. */
export class HolderSapwoodData {
  list = new KeyedCollection<SapwoodData>();
  /** Those of corner posts, under the corner's id. */
  cornerList = new KeyedCollection<SapwoodData>();
}
