import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Height that the wall is drawn with, in mm, whatever the sill measures. */
const SHORTEST = 100;
const LONGEST = 500;

/** The wall under the frames. */
export class SillWallUtil extends NoInstance {
  /** Puts the wall below the lowest frame. Sideways it stays where the user has moved it, unless it has no size. */
  static place(plan: ProjectData): void {
    const main = plan.mainFrame?.bounds;
    const lowest = ProjectUtil.retrieveBottomFrame(plan)?.bounds;
    if (!main || !lowest) return;
    const wall = plan.frameWall;
    wall.top = lowest.bottom;
    if (!wall.hasProperty('left') || !plan.sillWidth || !plan.sillHeight) wall.left = main.left;
    SillWallUtil.resize(plan);
  }

  /** Gives the wall the size of the sill. */
  static resize({ frameWall: wall, sillHeight, sillWidth }: ProjectData): void {
    const drawn = sillHeight < 0 ? sillHeight : Math.min(Math.max(sillHeight, SHORTEST), LONGEST);
    wall.right = wall.left + sillWidth;
    wall.bottom = wall.top + drawn;
    wall.realBottom = wall.top + sillHeight;
  }
}
