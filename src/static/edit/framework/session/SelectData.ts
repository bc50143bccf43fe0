import type { PartData } from '@edit/document/parts/PartData';

/** What the user has selected. */
export class SelectData {
  /** Parts, texts, images and walls, in the order of selection. */
  selectedItems: object[] = [];
  /** The module whose properties are shown. */
  selectedHost: PartData | null = null;
}
