import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';

/** A discount that somebody else was given goes along when a plan is copied for another customer: whoever does that reads it. */
export function tellGivenPrice(price: ProjectData['price']): void {
  if (!price?.modified) return;
  const text = `该方案的顾客已更换，报价￥${price.amount.toFixed(2)}仍是为原顾客调整过的，请核对！`;
  CVAlert.show('报价', text, null, READ);
}
