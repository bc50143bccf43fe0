import type { RegionNode } from '../holders/HolderCityData';

/** A region that others may be chosen from. */
export class CityData implements RegionNode {
  value = '';
  label = '';
  children?: RegionNode[];
  parent?: RegionNode;

  constructor({ value = '', label = '', children }: Partial<RegionNode> = {}) {
    this.value = value;
    this.label = label;
    this.children = children;
  }

  get hasChild(): boolean {
    return Boolean(this.children?.length);
  }

  /** The children as a chooser lists them. */
  get dataProvider(): RegionNode[] | undefined {
    return this.children && [...this.children];
  }
}
