import { SapwoodType } from '@edit/codes/SapwoodType';
import { BaseData } from '@edit/framework/records/BaseData';
import { link, list, map, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { readPlacement } from '../drawings/readPlacement';
import { ProductUtil } from '../products/ProductUtil';
import type { ProfileData } from './ProfileData';
import { ProfileUtil } from './ProfileUtil';

/** Where a profile of the edge stands; the stored form of a TrackData. */
export interface ProfilePlacement {
  id: string | number;
  x?: number;
  y?: number;
  xs?: number;
  ys?: number;
  ro?: number;
  color?: string;
  reverse?: number;
  isMain?: number;
  isBase?: number;
  partNo?: string;
  children?: ProfilePlacement[];
}

interface EdgeLayout extends JsonMap {
  tracks_order?: string | number;
  position?: string | number;
  tracksInfo?: ProfilePlacement[];
}

/** Edge material: which profiles stand together on an edge, and where in its cross-section. */
export class SapwoodData extends record(BaseData, {
  label: text('swname'),
  /** A SapwoodType. */
  type: num('sapwoodtype'),
  /** Ids of the profiles. */
  group: list<string>('mid_arr'),
  /** Only where it is made for one product. */
  productID: text('pro_id'),
  product: link('pro_id', (id) => ProductUtil.retrieveData(id)),
  editTime: num('edit_time', 0),
  offsets: map<EdgeLayout>('json_data'),
}) {
  declare private loaded?: readonly ProfileData[];
  declare private read?: { stored: ProfilePlacement[] | null; places?: readonly ProfilePlacement[] };

  constructor(raw?: object | string | null) {
    super(raw, 'sapwood');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.loaded = this.read = undefined;
  }

  /** In the order of their ids. Only a complete group is kept: the rest may still be on its way. */
  get profiles(): readonly ProfileData[] {
    if (this.loaded) return this.loaded;
    const profiles = ProfileUtil.retrieveSapwoodProfiles(this.group);
    if (profiles.length === this.group.length) this.loaded = profiles;
    return profiles;
  }

  get track(): number {
    return Number(this.offsets?.tracks_order) || 1;
  }

  /** Index of the edge that it is made for. */
  get position(): string {
    return String(this.offsets?.position || '0');
  }

  get info(): readonly ProfilePlacement[] | null {
    const { tracksInfo = null } = this.offsets ?? {};
    if (this.read?.stored !== tracksInfo) this.read = { stored: tracksInfo, places: tracksInfo?.map(readPlacement) };
    return this.read?.places ?? null;
  }

  override toString(): string {
    return `[ID:${this.id},类型:${SapwoodType.LABEL_MAP[this.type] ?? ''},名称:${this.label}]`;
  }
}
