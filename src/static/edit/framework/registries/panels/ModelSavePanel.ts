import type { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import type { Panel } from './Panel';

/** What a plan is called and where it stands as a model of the window library. */
export interface ModelEntry {
  readonly label: string;
  /** Number of partitions, or "更多". */
  readonly split: string;
  readonly type: ModelingTypeData | null;
}

/** Asks under which name and category the plan becomes a model of the window library. */
export interface ModelSavePanel extends Panel {
  /**
   * @param types categories of the second level, with those below
   * @param thumb picture of the plan
   */
  setData(entry: ModelEntry, types: readonly ModelingTypeData[], splits: readonly string[], thumb: string): void;
}
