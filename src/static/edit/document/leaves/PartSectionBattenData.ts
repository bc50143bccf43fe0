import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { PartSectionFanData } from './PartSectionFanData';

/** A glazing bead of a sash. */
export class PartSectionBattenData extends PartSectionFanData {
  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_BATTEN;
  }
}
