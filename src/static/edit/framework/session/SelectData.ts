import type { PartData } from '@edit/document/parts/PartData';

/** What the user has selected. */
export class SelectData {
  /** Parts, texts, images and walls, in the order of selection. */
  selectedItems: object[] = [];
  /** The frame or corner post that the property panel works on. */
  selectedHost: PartData | null = null;
}
