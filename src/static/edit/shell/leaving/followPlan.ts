import { EventBus } from '@edit/framework/messages/EventBus';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { PhoneBridge } from '@edit/server/http/PhoneBridge';

/** What the page was opened with, and a reload would begin with. */
const WISHES = ['guid', 'modeling_id', 'sys_id', 'brand_id', 'pro_id', 'orderid', 'rec_id', 'plan_id', 'group_id'];

/**
 * Keeps the open plan in the page's address, and in that of the app's page around it, so that a reload opens it again.
 */
export function followPlan(): void {
  let known = '';
  const follow = (): void => {
    const { order, project } = DWConfig.instance;
    const place = { orderid: order.orderID, plan_id: project.data?.id ?? '' };
    const text = JSON.stringify(place);
    if (text === known) return;
    known = text;
    rewrite(place);
    PhoneBridge.app?.post({ action: 'plan', param: place });
  };
  follow();
  EventBus.on('updateBtn', follow);
}

function rewrite(place: Readonly<Record<string, string>>): void {
  const { hash, pathname, search } = window.location;
  const query = new URLSearchParams(search);
  for (const name of WISHES) query.delete(name);
  for (const [name, id] of Object.entries(place)) if (id) query.set(name, id);
  window.history.replaceState(window.history.state, '', `${pathname}${String(query) && `?${query}`}${hash}`);
}
