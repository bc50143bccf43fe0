import { ReferViews } from '@edit/framework/registries/ReferViews';
import { PlatformUtil } from '@edit/framework/utils/PlatformUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';

/** A display object, as far as positions go. */
export interface Space {
  toLocal(global: PointLike): PointLike;
}

/** What pointer events are called, and where they happen. */
export abstract class H5MouseEvent {
  /** On the page; all others happen on the canvas. */
  static readonly DOWN: string = PlatformUtil.isMobile() ? 'touchstart' : 'pointerdown';
  static readonly TAP = 'tap';
  static readonly CLICK = 'click';
  static readonly RIGHT_CLICK = 'rightclick';
  static readonly MOUSE_MOVE = 'pointermove';
  static readonly MOUSE_DOWN = 'pointerdown';
  static readonly MOUSE_UP = 'pointerup';
  static readonly MOUSE_OVER = 'pointermove';
  static readonly MOUSE_OUT = 'pointerupoutside';
  static readonly DOUBLE_CLICK = 'doubleclick';

  // Of the page, for gestures that may end beside the canvas.

  static get h5MouseUp(): 'touchend' | 'mouseup' {
    return PlatformUtil.isMobile() ? 'touchend' : 'mouseup';
  }

  static get h5MouseDown(): 'touchstart' | 'mousedown' {
    return PlatformUtil.isMobile() ? 'touchstart' : 'mousedown';
  }

  static get h5MouseMove(): 'touchmove' | 'mousemove' {
    return PlatformUtil.isMobile() ? 'touchmove' : 'mousemove';
  }

  /** @param target whose coordinates are asked for, by default those of the sketch */
  static globalToLocal(x: number, y: number, target = ReferViews.instance.sketch as Space | undefined): Point {
    const point = new Point(x, y);
    return target ? point.copyFrom(target.toLocal(point)) : point;
  }

  /** Where it happened in the design, in mm. */
  static getLocalPoint(event: { readonly global: PointLike }): Point {
    return H5MouseEvent.globalToLocal(event.global.x, event.global.y);
  }

  /** Where an event of the page happened in its window. */
  static getPoint(event: MouseEvent | TouchEvent): Point {
    const { clientX, clientY } = 'changedTouches' in event ? event.changedTouches[0]! : event;
    return new Point(clientX, clientY);
  }
}
