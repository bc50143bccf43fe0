import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { Panel } from './Panel';

/** The properties of the pieces into which rails divide the fills of a leaf. */
export interface FillRailPanel {
  /** Without sashes there is nothing to show. */
  resetView(leaf?: PartLeafData, glass?: PartFanData, screen?: PartFanData): void;
  updatePropertyView(): void;
  /** Shows the pieces of a sash. */
  updateFan(fan: PartFanData): void;
}

export interface RailPanel extends Panel {
  /** Opens with the sashes of a leaf. */
  play(leaf: PartLeafData): void;
  isOpen(): boolean;
  getPropertyFillRail(): FillRailPanel;
}
