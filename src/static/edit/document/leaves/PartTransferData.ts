import { num, record } from '@edit/framework/records/record';
import type { PartFrameData } from '../frames/PartFrameData';
import { childPart } from '../parts/family';
import { PartAreaVesselData } from '../parts/PartAreaVesselData';
import { PartUtil } from '../parts/PartUtil';
import type { PartLeafData } from './PartLeafData';

/** An inner frame of a leaf on one track, so that the sashes of another track can hang in it. */
export class PartTransferData extends record(childPart(PartAreaVesselData), {
  track: num('track', 1),
}) {
  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }
}
