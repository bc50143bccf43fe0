import type { Backend } from '../endpoints/Endpoint';

/** Gives a new database what the demo store begins with; an old one what has come since. */
export function stock({ members, plans }: Backend): void {
  members.stock();
  plans.stock();
}
