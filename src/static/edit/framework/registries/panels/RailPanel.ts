import type { Panel } from './Panel';

export interface RailPanel extends Panel {
  isOpen(): boolean;
  getPropertyFillRail(): { updatePropertyView(): void };
}
