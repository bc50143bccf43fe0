import { BaseData } from '@edit/framework/records/BaseData';
import type { MenuData } from './MenuData';

/** The print menu's entries. */
export class PrintInfoListData extends BaseData {
  /** One for each loaded form. */
  declare fixedList: MenuData[];
  declare storeList: MenuData[];

  protected override __initProp(): void {
    super.__initProp();
    this.fixedList ??= [];
    this.storeList ??= [];
  }
}
