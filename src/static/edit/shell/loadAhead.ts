import type { PanelName } from '@edit/framework/registries/ReferViews';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { PANELS } from './PANELS';

/** What saving, ordering and another plan take. */
const NEEDED: readonly PanelName[] = [
  'project',
  'myProject',
  'customer',
  'dealer',
  'modeling',
  'orderResult',
  'order',
  'orderManager',
];

/** Fetches what nobody who has drawn something may lack, before the connection drops. */
export async function loadAhead(): Promise<void> {
  for (const name of NEEDED) {
    await quietMoment();
    const panel = PANELS[name] as (() => Promise<unknown>) | { load(): Promise<unknown> };
    await (typeof panel === 'function' ? panel() : panel.load()).catch(() => {}); // the user is told when they open it
  }
}
