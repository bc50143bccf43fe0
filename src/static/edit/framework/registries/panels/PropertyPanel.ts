import type { Panel } from './Panel';

export interface PropertyPanel extends Panel {
  mouseChildren: boolean;
  refresh(data?: unknown): void;
  restTab(): void;
  setData(data: unknown): void;
}
