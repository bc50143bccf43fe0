/** Every panel of the page can be shown and hidden. */
export interface Panel {
  setVisible(visible: boolean): void;
}
