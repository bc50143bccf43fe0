import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { flashvars } from '@edit/framework/session/flashvars';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PhoneUtil } from './PhoneUtil';

type Query = Readonly<Record<string, string | null>>;

/** An address of the editor's page; what has no value is left out. */
function pageAddress(route: string, query: Query = {}): string {
  const pairs = new URLSearchParams(Object.entries(query).filter((pair): pair is [string, string] => !!pair[1]));
  return `${window.location.pathname}${pairs.size ? `?${pairs}` : ''}#${route}`;
}

/** Opens the page anew in its place. The address may differ in its hash only, which wouldn't load anything. */
export function loadPage(route: string, query?: Query): void {
  window.history.replaceState(null, '', pageAddress(route, query));
  window.location.reload();
}

/** The design view takes the key and its other start values from the storage. */
export function openDesignView(): void {
  const { local } = StorageUtil;
  if (!flashvars.newOpen) return loadPage('/home', { v: String(Math.random()) });
  StorageUtil.keep('autoPlay', '0');
  if (PhoneUtil.device) return PhoneUtil.device.openView('design', pageAddress('/home'));
  // The plan stands in the address too: the stored id is used up by the first start, but the window may be reloaded.
  const names = ['erpHost', 'distribution_id', 'plan_id'];
  const address = pageAddress('/home', Object.fromEntries(names.map((name) => [name, local.getItem(name)])));
  if (!window.open(address, '_blank')) window.location.assign(address); // the browser allows no further window
}

/** Opens the design view without a plan or order. */
export function openNewDesign(): void {
  StorageUtil.keep('fresh', '1');
  for (const name of ['orderid', 'plan_id']) StorageUtil.local.removeItem(name);
  openDesignView();
}

/** Leaves the design view without saving. */
export function backToWelcome(): void {
  const isAlone = !PhoneUtil.device && !window.opener;
  if (isAlone && Network.isLost) {
    ReferLogics.instance?.project.leaving.stay();
    return void CVPrompt.show('当前没有网络，暂时无法返回'); // the browser has no other page
  }
  ReferLogics.instance?.project.work.giveUp();
  StorageUtil.keep('autoPlay', '1');
  if (!flashvars.newOpen) return loadPage('/welcomePage', { v: String(Math.random()) });
  if (PhoneUtil.device) return PhoneUtil.device.goBack();
  if (window.opener) window.close();
  if (!window.closed) loadPage('/welcomePage');
}
