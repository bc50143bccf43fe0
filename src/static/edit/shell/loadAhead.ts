import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { PANELS } from './PANELS';

type Name = keyof typeof PANELS;

/** Panels for saving, ordering and opening plans, which are loaded before the others. */
const FIRST: readonly Name[] = [
  'project',
  'myProject',
  'customer',
  'dealer',
  'modeling',
  'orderResult',
  'order',
  'orderManager',
];

/** Its code is as large as that of all others together. */
const LAST: Name = 'desinger3D';

/** Loads the code of all panels, so that drawing goes on if the connection drops, and then that of the 3D view. */
export async function loadAhead(): Promise<void> {
  await fetchQuietly(() => import('@edit/kit/shareLook'));
  await fetchQuietly(() => import('@edit/dialogs/orders/OrderAnswers.vue')); // in a panel that is on the page
  const names = new Set([...FIRST, ...(Object.keys(PANELS) as Name[])]);
  names.delete(LAST);
  for (const name of [...names, LAST]) {
    const panel = PANELS[name] as (() => Promise<unknown>) | { load?(): Promise<unknown> };
    const load = typeof panel === 'function' ? panel : panel.load;
    if (load) await fetchQuietly(load);
  }
  const { d3Export, d3Preview } = ReferLogics.instance;
  await fetchQuietly(() => d3Preview.load());
  await fetchQuietly(() => d3Export.load());
}

/** Ignores a failure: the user is told when they open the panel. */
async function fetchQuietly(load: () => Promise<unknown>): Promise<void> {
  await quietMoment();
  await load().catch(() => {});
}
