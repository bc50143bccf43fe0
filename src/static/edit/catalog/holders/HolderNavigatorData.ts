import type { ResourceData } from '../materials/ResourceData';

/** What the navigator panel lists. */
export class HolderNavigatorData {
  resources: readonly ResourceData[] = [];
}
