import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { PartSectionStickFanAccessData } from './PartSectionStickFanAccessData';

/** A glazing bead along a mullion inside a sash. */
export class PartSectionStickFanBattenData extends PartSectionStickFanAccessData {
  override get outlined(): boolean {
    return true;
  }

  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_BATTEN;
  }
}
