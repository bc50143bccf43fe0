import type { Panel } from './Panel';

/** Chooses glass, insect screens and security meshes. */
export interface FillsPanel extends Panel {
  /**
   * @param part a fill, or a piece of one that rails divide
   * @param layerIndex of the pane to begin with, from 1; -1 for the processing
   */
  setData(part: object | null, layerIndex?: number): void;
  /** The glass that is shown may have another make-up now. */
  updateLayers(): void;
}
