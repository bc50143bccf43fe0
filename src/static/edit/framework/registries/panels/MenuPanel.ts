import type { MenuData } from '@edit/catalog/business/MenuData';
import type { Panel } from './Panel';

export interface MenuPanel extends Panel {
  mouseChildren: boolean;
  updateState(): void;
  /**
   * Lets what belongs to a tab float below it, or takes that away.
   * @param center of the tab, from the left of the page, in px
   */
  showSub(tab: MenuData | null, center?: number): void;
}
