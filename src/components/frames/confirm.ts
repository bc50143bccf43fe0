/** What an upright screen's frame does for its model. */
export interface Confirm {
  /** Asks, and runs the callback when the user agrees. Without a cancel button it only tells. */
  show(content: string, callback?: () => unknown, showCancel?: boolean): void;
}
