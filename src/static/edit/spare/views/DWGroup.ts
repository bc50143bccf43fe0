import { DWNavigatorContent } from './DWNavigatorContent';

/** A display object that holds others. */
export class DWGroup extends DWNavigatorContent {
  reset(): void {}
}
