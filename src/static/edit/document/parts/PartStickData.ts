import { flag, num, record, text } from '@edit/framework/records/record';
import { PartUtil } from '../registry/PartUtil';
import { childPart } from './family';
import { PartEdgeVesselData } from './PartEdgeVesselData';
import type { PartFrameData } from './PartFrameData';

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
