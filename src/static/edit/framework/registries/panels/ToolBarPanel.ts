import type { MenuData } from '@edit/catalog/business/MenuData';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { Panel } from './Panel';

export interface ToolBarPanel extends Panel {
  mouseChildren: boolean;
  updateState(): void;
  /** The forms that a plan can be printed with. */
  setData(prints: readonly MenuData[]): void;
  /** Where its button for notes is on the page, in pixels. */
  getTextPos(): RectangleLike;
  /** Notes are no longer being written. */
  exitInput(): void;
}
