import { PartUtil } from '@edit/document/parts/PartUtil';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ProjectCheckDatasOutdatedOutdated } from './ProjectCheckDatasOutdatedOutdated';

/**
 * Finds what the catalog has taken away since a plan has passed: what the user chooses, and also profiles and edge
 * materials. The next check chooses those anew. Until then their bars would be missing in lists and prices, and their
 * neighbours would be cut as if there were none.
 */
export class CheckedPlanOutdated extends ProjectCheckDatasOutdatedOutdated {
  override processExecute(): void {
    super.processExecute();
    this.outdated ||= this.plan!.partsOf(PartUtil.SECTIONS).some(isBare);
  }
}

/** Whether a bar's profile or edge material is gone. Profiles that the series hasn't loaded yet don't count. */
function isBare({ bom, profile, profileID, sapwood, sapwoodID }: PartSectionData): boolean {
  const lacksProfile = Boolean(bom?.sectionsSetted) && !profile && profileID !== '' && profileID !== '0';
  return lacksProfile || (sapwoodID !== '' && !sapwood);
}
