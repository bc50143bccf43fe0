import { PartCode } from '@edit/codes/PartCode';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { AngleLabelUtil } from './AngleLabelUtil';
import { CasingUtil } from './CasingUtil';
import { FeetUtil } from './FeetUtil';
import { GlassHoleUtil } from './GlassHoleUtil';
import { PostEndUtil } from './PostEndUtil';
import { SashBarEndUtil } from './SashBarEndUtil';
import { SillWallUtil } from './SillWallUtil';
import { SizeHandleUtil } from './SizeHandleUtil';
import { TextPlaceUtil } from './TextPlaceUtil';

/** How much of a plan follows an edit. */
export interface Following {
  /** Labels where frames are joined, too. */
  readonly jointLabels?: boolean;
  /** For what has moved or resized parts: texts of leaves and fills go back to their places. */
  readonly placeTexts?: boolean;
}

/**
 * What follows from an edit: arcs, ends of corner posts, labels, the wall under the frames, sizes, casing and feet are
 * brought in line with the parts. Whatever else has to follow an edit is added here, and no command needs to know it.
 */
export class DesignFollowUtil extends NoInstance {
  static update(plan: ProjectData, { jointLabels = false, placeTexts = false }: Following = {}): void {
    EdgeUtil.updateArcsCenter(plan);
    SashBarEndUtil.fit(plan);
    PostEndUtil.fit(plan);
    if (plan.frameAdded) SillWallUtil.place(plan);
    ProjectUtil.calculateSize(plan);
    for (const glass of plan.partsOf(PartCode.GLASS)) GlassHoleUtil.keepInside(glass);
    // The casing and the feet ask for the size.
    CasingUtil.update(plan);
    FeetUtil.update(plan);
    SizeHandleUtil.mark(plan);
    for (const text of plan.cornerTexts.toArray()) TextPlaceUtil.seatCorner(text);
    if (placeTexts) TextPlaceUtil.placeAll(plan);
    AngleLabelUtil.update(plan, jointLabels);
  }
}
