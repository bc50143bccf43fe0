import type { ResourceData } from '../resources/ResourceData';

/** What the navigator panel lists. */
export class HolderNavigatorData {
  resources: readonly ResourceData[] = [];
}
