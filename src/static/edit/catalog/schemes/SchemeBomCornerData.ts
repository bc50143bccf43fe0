/*
 * Joins a series' own settings for a corner post with the catalog corner that corner_id names.
 * Getters such as angle and price read through to that corner and fall back to a fixed value when
 * the lookup gives null. Order options are kept on the corner, not here, so setting them changes
 * the catalog record.
 */
import { SchemeType } from '@edit/codes/SchemeType';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { link, num, record, text, toggle } from '@edit/framework/records/record';
import type { TemplateOrderOptionData } from '../templates/TemplateOrderOptionData';
import { SchemePartData } from './SchemePartData';
import { SchemeUtil } from './SchemeUtil';

/** A corner post as a series offers it: the catalog's corner with the settings of the series. */
export class SchemeBomCornerData extends record(SchemePartData, {
  /** Place among the corners in use, from 1. */
  index: num('index'),
  cornerID: text('corner_id'),
  corner: link('corner_id', (id) => SchemeUtil.retrieveData(id, SchemeType.CORNER)),
  turn_sn: num('turn_sn', 0),
  /** 2 in use, 1 withdrawn. */
  isUse: num('is_use', 2),
  showTurnWidth: toggle('showTurnWidth'),
  productDetails: toggle('productDetails', true),
}) {
  override get code(): string {
    return SchemeType.BOM_CORNER;
  }

  /** What the packing list calls the post. */
  get packLabel(): string {
    const kind = this.getProperty('packLabel', 'number', 1);
    return kind === 1 ? '转角料' : kind === 2 ? '方通' : '连接件';
  }

  override get image(): string | null {
    return this.corner?.image ?? null;
  }

  override get label(): string {
    return this.corner?.label ?? '';
  }

  /**
   * Assignments are dropped because the label belongs to the corner; with the getter alone,
   * assigning would throw in strict code.
   */
  override set label(_value: string) {}

  override get number(): string {
    return this.corner?.number ?? '';
  }

  get plateID(): string {
    return this.corner?.plateID ?? '';
  }

  get angleLock(): number {
    return this.corner?.angleLock ?? 1;
  }

  get multiColor(): boolean {
    return this.corner?.multiColor ?? false;
  }

  get angle(): number {
    // Only a missing corner gives 90; a corner whose angle is 0 still yields 0, since ?? lets zero
    // through.
    return this.corner?.angle ?? 90;
  }

  get width(): number {
    return this.corner?.width ?? 0;
  }

  get length(): number {
    return this.corner?.length ?? 0;
  }

  get shape(): string {
    return this.corner?.shape ?? 'corner_v';
  }

  get price(): number {
    return this.corner?.price ?? 0;
  }

  get remark(): string {
    return this.corner?.remark ?? '';
  }

  get orderOptionMap(): KeyedCollection<TemplateOrderOptionData> | null {
    return this.corner?.orderOptionMap ?? null;
  }

  get orderOptionsSetted(): boolean {
    return this.corner?.orderOptionsSetted ?? false;
  }

  set orderOptionsSetted(value: boolean) {
    // Without a corner the write is lost and the getter still answers false.
    if (this.corner) this.corner.orderOptionsSetted = value;
  }

  get orderOptions(): readonly TemplateOrderOptionData[] | null {
    return this.corner?.orderOptions ?? null;
  }

  set orderOptions(value: readonly TemplateOrderOptionData[] | null) {
    // Assign a new array instead of changing the old one: the corner rebuilds its orderOptionMap
    // only when the array reference differs.
    if (this.corner) this.corner.orderOptions = value;
  }
}
