import { PriceData } from '@edit/document/plan/PriceData';
import { KXObject } from '@edit/framework/core/KXObject';
import { assign } from '@edit/framework/records/assign';
import { inEditor } from '@edit/framework/registries/inEditor';

/** What the user tries out in the price panel: it shows at once, and counts once it is confirmed. */
export class PriceTrial extends inEditor(KXObject) {
  /** From here on, changes of the sheet count once they are confirmed. */
  begin(sheet: PriceData): void {
    sheet.agreed = sheet.toJSONObject();
  }

  confirm(): void {
    const { price } = this.plan ?? {};
    if (!price?.agreed) return;
    const isChanged = JSON.stringify(price.toJSONObject()) !== JSON.stringify(price.agreed);
    price.agreed = null;
    if (isChanged) this.logics.project.invalidateSave();
  }

  /** The sheet is as it was, with the discounts that were agreed on last week. */
  takeBack(): void {
    const { plan } = this;
    if (plan?.price?.agreed) plan.price = assign(new PriceData(plan.price.agreed), { project: plan });
  }

  /** @param isPassing the next sheet wouldn't have it, so that making one asks first */
  markChanged(isPassing = true): void {
    const plan = this.plan!;
    if (isPassing) plan.needPrice = plan.price!.modified = true;
    if (!plan.price!.agreed) this.logics.project.invalidateSave();
  }
}
