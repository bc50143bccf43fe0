export interface ScalerView {
  /** Whether one pointer moves the sketch. */
  interactable: boolean;
  /** Two pointers zoom it: neither presses anything. */
  readonly isMultiplePointer?: boolean;
  /** How many pointers it follows. */
  readonly pointerCount?: number;
  /** Lets a pointer that a tool has held until now move the view. */
  takePointer?(pointer: { pointerId: number; global: { x: number; y: number } }): void;
  readonly isScaling: boolean;
  /** The point of the sketch in the middle of the window. */
  readonly cenX: number;
  readonly cenY: number;
  centerTo(x: number, y: number, animated: boolean): void;
  /** Shows the whole drawing. */
  fixToCenter(animated: boolean): void;
  /** Does work that may change the size of the drawing. If all of it was in sight before, it is afterwards. */
  keepInSight<T>(work: () => T): T;
  /** Fits it anew between the panels, unless the user has moved it. */
  refit?(): void;
}
