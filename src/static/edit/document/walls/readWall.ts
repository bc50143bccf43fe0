import { Logger } from '@edit/framework/messages/Logger';
import { reportUnreadable } from '../parts/reportUnreadable';
import { WallData } from './WallData';

/** A stored wall, or one that was measured on site. One whose outline doesn't close is left out, and the user is told. */
export function readWall(raw: object): WallData | null {
  try {
    return new WallData(raw);
  } catch (error) {
    Logger.log(error);
    reportUnreadable(null, '墙体');
    return null;
  }
}
