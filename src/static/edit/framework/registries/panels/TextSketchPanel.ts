import type { PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { Panel } from './Panel';

/** A note that was written over the sketch, by the place of its middle on the page, in pixels. */
export interface Note extends PointLike {
  readonly text: string;
}

export interface TextSketchPanel extends Panel {
  /**
   * Lets notes be written until the toolbar's button, which lies below the panel, is pressed.
   * @param button where it is by then: the page may have been turned
   */
  initData(button: () => RectangleLike): void;
  /** Lets a text of the sketch be written anew. @param place of its upper left corner on the page, in pixels */
  edit(text: string, place: PointLike): void;
  /** Ends the writing. What was typed counts. @returns false when nobody is writing */
  finish(): boolean;
}
