import { CVPrompt } from '@edit/framework/messages/CVPrompt';

/** Some lines of an order were entered by hand. The user is told that there is nothing to open. */
export function lacksPlan({ plan_id }: { readonly plan_id?: unknown }): boolean {
  const isLacking = ['', '0'].includes(String(plan_id ?? ''));
  if (isLacking) CVPrompt.show('该子订单没有方案！');
  return isLacking;
}
