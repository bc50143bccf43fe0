import { PriceData } from '@edit/document/plan/PriceData';
import { KXObject } from '@edit/framework/core/KXObject';
import { assign } from '@edit/framework/records/assign';
import { inEditor } from '@edit/framework/registries/inEditor';

/** What the user tries out in the price panel: it shows at once, and counts once it is confirmed. */
export class PriceTrial extends inEditor(KXObject) {
  /** Begins a trial: changes of the sheet count once they are confirmed. */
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

  /** Brings back the sheet from before the trial. */
  takeBack(): void {
    const { plan } = this;
    if (plan?.price?.agreed) plan.price = assign(new PriceData(plan.price.agreed), { project: plan });
  }

  /** @param isPassing the change would be lost in a new sheet, so that making one asks first */
  markChanged(isPassing = true): void {
    const plan = this.plan!;
    if (isPassing) plan.needPrice = plan.price!.modified = true;
    if (!plan.price!.agreed) this.logics.project.invalidateSave();
  }
}
