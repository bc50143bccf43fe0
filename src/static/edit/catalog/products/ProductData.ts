import { LeafCategory } from '@edit/codes/LeafCategory';
import { BaseData } from '@edit/framework/records/BaseData';
import { link, num, record, text, toggle } from '@edit/framework/records/record';
import { loadable } from '../materials/loadable';
import type { SchemeFrameData } from '../schemes/SchemeFrameData';
import type { SchemeLeafData } from '../schemes/SchemeLeafData';
import type { SchemeStickData } from '../schemes/SchemeStickData';
import { BomUtil } from './BomUtil';
import type { BrandData } from './BrandData';

/** Numbers the leaves of a category from 1. */
function numbered(leafs: readonly SchemeLeafData[], category: string): SchemeLeafData[] {
  const found = leafs.filter((leaf) => leaf.category === category);
  found.forEach((leaf, i) => (leaf.index = i + 1));
  return found;
}

/** A product of a series, with the designs that may be drawn with it. */
export class ProductData extends loadable(
  record(BaseData, {
    number: text('pro_code'),
    label: text('pro_name'),
    /** "20" a window; sashes of other types open less wide in 3D. */
    type: text('pro_type', '20'),
    channelID: text('distribution_id'),
    /** 1: the plan view's inner label stands inside. */
    angle: num('angle'),
    is_height: num('is_height', 2),
    /** Users may move the handles up and down; otherwise their heights have no rulers. */
    metalSillHeightEditable: toggle('is_height', true),
    /** Hardware height above the sill, in mm; 0 is the middle of the bar. */
    metalSillHeight: num('def_sill_h', 0),
    sn: num('sn'),
    /** 0 withdrawn. */
    ispublish: num('ispublish', 1),
    bom: link('sys_id', (id) => BomUtil.retrieveData(id)),
  }),
  { frames: 'framesSetted', sticks: 'sticksSetted' },
) {
  declare frames: readonly SchemeFrameData[] | null;
  declare framesSetted: boolean;
  declare sticks: readonly SchemeStickData[] | null;
  declare sticksSetted: boolean;
  declare leafsSetted: boolean;
  /** Fixed lights and opening leaves, each numbered from 1. */
  declare brights: readonly SchemeLeafData[];
  declare actives: readonly SchemeLeafData[];
  declare selected: boolean;
  declare private allLeafs: readonly SchemeLeafData[];

  constructor(raw?: object | string | null) {
    super(raw, 'product');
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.allLeafs) return;
    this.allLeafs = this.brights = this.actives = [];
    this.leafsSetted = this.selected = false;
  }

  get leafs(): readonly SchemeLeafData[] {
    return this.allLeafs;
  }

  set leafs(value: readonly SchemeLeafData[] | null) {
    this.allLeafs = value ?? [];
    this.leafsSetted = true;
    this.brights = numbered(this.allLeafs, LeafCategory.BRIGHT);
    this.actives = numbered(this.allLeafs, LeafCategory.ACTIVE);
  }

  get brand(): BrandData | null {
    return this.bom?.brand ?? null;
  }
}
