import type { PartData } from '@edit/document/parts/PartData';

/** Entry of a context menu that aligns a frame or corner post with a neighbouring frame. */
export class ShortcutItemData {
  label = '';
  /** What the menu shows; the menu sets it to the label. */
  name = '';
  /** The part that the menu belongs to. */
  host: PartData | null = null;
  /** The neighbour to align with. */
  frame: PartData | null = null;
  /** Which sides meet: "left", "right", "top" or "bottom". */
  position = '';
}
