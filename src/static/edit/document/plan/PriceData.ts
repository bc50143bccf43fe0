import { IDUtil } from '@edit/framework/core/IDUtil';
import { assign } from '@edit/framework/records/assign';
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, map, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { PriceItemData } from './PriceItemData';
import type { ProjectData } from './ProjectData';
import { ProjectUtil } from './ProjectUtil';

/** The price sheet of a plan. */
export class PriceData extends record(BaseData, {
  projectID: text('projectID'),
  /** The user has changed it since it was made. */
  modified: flag('modified'),
  /** On the platform, what was agreed on for all lines: it belongs to the sale, so that each new sheet has it, too. */
  tmpDiscount: num('tmpDiscount', 1),
  priceModified: flag('priceModified'),
  /** Sums of the shown lines. */
  price: num('price', 0),
  amount: num('amount', 0),
  costModified: flag('costModified'),
  cost: num('cost', 0),
  amountModified: flag('amountModified'),
  /** How the panel last rounded the amounts, see `PriceLogic.orderCombox`. Opened again, they stay so. */
  amountRule: num('amountRule'),
  /** Of a plan that has failed its check: the sheet that was agreed on before, as a file. */
  former: map<JsonMap>('former'),
}) {
  /** Every line that was made from the catalog. */
  declare items: PriceItemData[];
  /** The lines that are shown and counted, each a copy of its twin in `items`; those added by hand are only here. */
  declare itemsInView: PriceItemData[];
  /** As it was before the user began to try something out in its panel; null while nothing is tried. */
  declare agreed: JsonMap | null;
  declare private plan: ProjectData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'price');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.items = [];
    this.itemsInView = [];
    this.agreed ??= null;
    this.plan ??= null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    for (const line of this.getProperty('items', 'list') as readonly JsonMap[]) {
      const code = String(IDUtil.generateID());
      const item = assign(new PriceItemData(line), { code });
      if (!item.isCustom) this.items.push(item);
      // Lines that come to nothing were never shown; a rebate is less than nothing.
      if (!item.deleted && (item.isCustom || item.price))
        this.itemsInView.push(assign(new PriceItemData(line), { code }));
    }
  }

  get project(): ProjectData | null {
    return this.plan;
  }

  set project(plan: ProjectData | null) {
    this.plan = plan;
    this.setProperty('projectID', plan?.id);
  }

  override toJSONObject(): JsonMap {
    const { plan, priceModified, price, cost, amountModified, amount } = this;
    const json = super.toJSONObject();
    ProjectUtil.exportInfo(json, plan, plan?.onlyHost ?? null);
    const lines = [...this.itemsInView, ...this.items.filter(({ deleted }) => deleted)];
    const items = lines.map((line) => line.toJSONObject());
    return { ...json, priceModified, price, cost, amountModified, amount, items };
  }
}
