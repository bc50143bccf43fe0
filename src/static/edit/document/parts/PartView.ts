/** What a record tells its view on the canvas. */
export interface PartView {
  selected: boolean;
  disabled?: boolean;
  invisible?: boolean;
  /** Draws the part anew. */
  update?(): void;
}
