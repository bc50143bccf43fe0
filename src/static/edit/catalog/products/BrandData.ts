import { num, record, text } from '@edit/framework/records/record';
import { ResourceData } from '../materials/ResourceData';
import type { BomData } from './BomData';

/** A brand; its series are kept for each kind of brand list. */
export class BrandData extends record(ResourceData, {
  label: text('brand_name'),
  image: text('brand_logo'),
  detailImage: text('brand_img'),
  /** The distribution channel it belongs to. */
  channelID: text('distribution_id'),
  sn: num('sn'),
  shop_url: text('shop_url'),
  recommend: text('recommend'),
}) {
  // State of the product browser.
  declare selected: boolean;
  declare expand: boolean;
  /** One of the user's favourites. */
  declare collected: boolean;

  declare bomsCollect: BomData[] | null;
  declare bomsStore: BomData[] | null;
  declare bomsChannel: BomData[] | null;
  declare collectSetted: boolean;
  declare storeSetted: boolean;
  declare channelSetted: boolean;
  /** The series shown under the brand now, and as they stood when the tree was loaded. */
  declare bomsCurrent: BomData[];
  declare bomsTag: BomData[];

  constructor(raw?: object | string | null) {
    super(raw, 'brand');
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.bomsCurrent) return;
    this.selected = this.expand = this.collected = false;
    this.bomsCollect = this.bomsStore = this.bomsChannel = null;
    this.collectSetted = this.storeSetted = this.channelSetted = false;
    this.bomsCurrent = [];
    this.bomsTag = [];
  }
}
