import { PriceData } from '@edit/document/plan/PriceData';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { PriceSums } from './PriceSums';

const isSame = (sheet: PriceData, file: JsonMap): boolean =>
  JSON.stringify(sheet.toJSONObject()) === JSON.stringify(file);

/** What the user tries out in the price panel: it shows at once, and counts once it is confirmed. */
export class PriceTrial extends PriceSums {
  private giveMarksBack = (): void => {};

  /** From here on, changes of the sheet count once they are confirmed. */
  beginTrial(sheet: PriceData): void {
    sheet.agreed = sheet.toJSONObject();
    this.giveMarksBack = this.logics.project.holdMarks();
  }

  confirmTrial(): void {
    const { price } = this.plan ?? {};
    if (!price?.agreed) return;
    const isChanged = !isSame(price, price.agreed);
    price.agreed = null;
    if (isChanged) this.logics.project.invalidateSave(); // what is kept of the plan has the former sheet
  }

  /** The sheet is as it was, with the discounts that were agreed on last week. */
  takeBack(): void {
    const { price } = this.plan ?? {};
    const { agreed } = price ?? {};
    if (!agreed) return;
    price!.agreed = null;
    if (isSame(price!, agreed)) return;
    this.plan!.price = assign(new PriceData(agreed), { project: this.plan });
    this.giveMarksBack();
  }

  /**
   * It is no news any more that the shop asks another price. That stays so, whatever is tried and taken back afterwards.
   * @param mark notes it for the plan
   */
  protected keepPrice(price: PriceData, cost: number, mark: () => void): void {
    price.cost = cost;
    if (price.agreed) price.agreed = { ...price.agreed, cost };
    mark();
    const { giveMarksBack } = this;
    this.giveMarksBack = () => {
      giveMarksBack();
      mark();
    };
  }

  /** The sheet differs from what the catalog gives: making it anew asks first. */
  protected markChanged(): void {
    const { logics, plan } = this;
    plan!.needPrice = plan!.price!.modified = true;
    logics.project.invalidateSave();
  }
}
