import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { WallData } from '@edit/document/walls/WallData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** By the side of the frame: 0 left, 1 top, 2 right, 3 bottom. */
const SIDES = ['leftWall', 'topWall', 'rightWall', 'bottomWall'] as const;

/** Walls that stand against a side of a frame: each knows the other. */
export class WallSideUtil extends NoInstance {
  static join(wall: WallData, frame: PartFrameData): void {
    frame[SIDES[wall.position]!] = wall;
    wall.frame = frame;
  }

  static part(wall: WallData): void {
    const { frame, position } = wall;
    if (!frame) return;
    frame[SIDES[position]!] = null;
    wall.frame = null;
  }
}
