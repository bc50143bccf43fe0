import { quietMoment } from '@edit/framework/utils/quietMoment';
import { PANELS } from './PANELS';

type Name = keyof typeof PANELS;

/** What saving, ordering and another plan take comes before what drawing on takes. */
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

/** As large as all others together. */
const LARGE: Name = 'desinger3D';

/** Fetches what nobody who draws may lack, before the connection drops. */
export async function loadAhead(): Promise<void> {
  for (const name of new Set([...FIRST, ...(Object.keys(PANELS) as Name[])])) {
    const panel = PANELS[name] as (() => Promise<unknown>) | { load?(): Promise<unknown> };
    const load = typeof panel === 'function' ? panel : panel.load;
    if (!load || name === LARGE) continue;
    await quietMoment();
    await load().catch(() => {}); // the user is told when they open it
  }
}
