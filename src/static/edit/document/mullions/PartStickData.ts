import { flag, num, record, text } from '@edit/framework/records/record';
import type { PartFrameData } from '../frames/PartFrameData';
import { childPart } from '../parts/family';
import { PartEdgeVesselData } from '../parts/PartEdgeVesselData';
import { PartUtil } from '../parts/PartUtil';

/** A mullion, which divides an area of a frame. */
export class PartStickData extends record(childPart(PartEdgeVesselData), {
  /** Shared by mullions that keep the areas between them equal: "R" and a number. */
  equipartitionGroup: text('equipartitionGroup'),
  dragSplit: flag('dragSplit'),
  plateID: text('plateID'),
  /** That of the catalog's design when it was last taken over; an older one than the template's is outdated. */
  editTime: num('editTime', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get track(): number {
    return 1;
  }
}
