/*
 * Sorts devices by the browser's user agent, with "pc" when there is none, and uses that to pick
 * the point of an event.
 */
import { NoInstance } from '../core/NoInstance';

export type Platform = 'iphone' | 'android' | 'pc';

export class PlatformUtil extends NoInstance {
  static getPlatform(): Platform {
    const agent = globalThis.navigator?.userAgent ?? '';
    if (/iphone|ipad|ipod|ios/i.test(agent)) return 'iphone';
    return /android/i.test(agent) ? 'android' : 'pc';
  }

  static isMobile(): boolean {
    return PlatformUtil.getPlatform() !== 'pc';
  }

  /** Where a touch or a mouse event happened. */
  static getMouse(event: MouseEvent | TouchEvent): MouseEvent | Touch {
    // A finger that has just lifted is still in changedTouches, but no longer in touches.
    return (PlatformUtil.isMobile() && 'changedTouches' in event && event.changedTouches[0]) || (event as MouseEvent);
  }
}
