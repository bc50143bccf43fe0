import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { MaterialData } from '../materials/MaterialData';

/** The loaded colours. */
export class HolderMaterialData {
  list = new KeyedCollection<MaterialData>();
  /** All colours of the store, as the server orders them. */
  all: MaterialData[] = [];
  materialsSetted = false;
}
