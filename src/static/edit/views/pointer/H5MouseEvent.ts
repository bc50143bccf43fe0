import { ReferViews } from '@edit/framework/registries/ReferViews';
import { Point, type PointLike } from '@edit/geometry/plane/Point';

/** A display object, as far as positions go. */
export interface Space {
  toLocal(global: PointLike): PointLike;
}

/** What pointer events are called, and where they happen. */
export abstract class H5MouseEvent {
  // On the canvas.
  static readonly TAP = 'tap';
  static readonly CLICK = 'click';
  static readonly RIGHT_CLICK = 'rightclick';
  static readonly MOUSE_MOVE = 'pointermove';
  static readonly MOUSE_DOWN = 'pointerdown';
  static readonly MOUSE_UP = 'pointerup';
  static readonly MOUSE_OVER = 'pointermove';
  static readonly MOUSE_OUT = 'pointerupoutside';
  static readonly DOUBLE_CLICK = 'doubleclick';

  // On the page, for gestures that may end beside the canvas. Mice, fingers and pens share these: many computers have
  // all three, and a tablet may call itself a computer.
  static readonly DOWN = 'pointerdown';
  static readonly h5MouseUp = 'pointerup';
  static readonly h5MouseDown = 'pointerdown';
  static readonly h5MouseMove = 'pointermove';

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
