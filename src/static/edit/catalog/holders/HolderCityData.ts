import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { CityData } from '../business/CityData';

/** A province, city or district; the root is the country. */
export interface RegionNode {
  label: string;
  value: string;
  children?: RegionNode[];
  parent?: RegionNode;
}

/** The regions and the chosen path through them. */
export class HolderCityData {
  china = new CityData({ label: '中国', value: '0' });
  /** By region id. */
  map = new KeyedCollection<RegionNode>();
  /** From the country down. */
  selected: RegionNode[] = [this.china];
  /** What may be chosen next. */
  list: RegionNode[] | null = null;
  loaded = false;
}
