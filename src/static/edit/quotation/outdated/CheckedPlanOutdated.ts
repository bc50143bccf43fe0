import { PartUtil } from '@edit/document/parts/PartUtil';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ProjectCheckDatasOutdatedOutdated } from './ProjectCheckDatasOutdatedOutdated';

/**
 * Finds what the catalog has taken away since a plan has passed. Beside what the user chooses, these are the profiles and
 * edge materials that the next check chooses anew: until then their bars would be missing in lists and prices, and what
 * stands beside them be cut as if there were none.
 */
export class CheckedPlanOutdated extends ProjectCheckDatasOutdatedOutdated {
  override processExecute(): void {
    super.processExecute();
    this.outdated ||= this.plan!.partsOf(PartUtil.SECTIONS).some(isBare);
  }
}

/** The profiles of a series come when it is first needed for sizes or prices. */
function isBare({ bom, profile, profileID, sapwood, sapwoodID }: PartSectionData): boolean {
  const lacksProfile = Boolean(bom?.sectionsSetted) && !profile && profileID !== '' && profileID !== '0';
  return lacksProfile || (sapwoodID !== '' && !sapwood);
}
