import type { PartFanData } from '@edit/document/parts/PartFanData';
import type { Panel } from './Panel';

export interface RailPanel extends Panel {
  isOpen(): boolean;
  getPropertyFillRail(): { updatePropertyView(): void; updateFan(fan: PartFanData): void };
}
