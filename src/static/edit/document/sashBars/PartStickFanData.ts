import { record, text } from '@edit/framework/records/record';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import { childPart } from '../parts/family';
import { PartEdgeVesselData } from '../parts/PartEdgeVesselData';
import { PartUtil } from '../parts/PartUtil';

/** A mullion inside a sash, which divides its fill. It is named after its sash. */
export class PartStickFanData extends record(childPart(PartEdgeVesselData), {
  /** Shared by mullions that keep the areas between them equal: "R" and a number. */
  equipartitionGroup: text('equipartitionGroup'),
}) {
  override get bale(): string {
    return this.parent ? this.parent.bale : super.bale;
  }

  override set bale(_value: string) {}

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }

  get fan(): PartFanData | null {
    return PartUtil.retrieveFanByChild(this);
  }
}
