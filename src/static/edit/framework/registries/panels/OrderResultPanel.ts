import type { Panel } from './Panel';

export interface OrderResultPanel extends Panel {
  /** "s0" asks whether each frame becomes an order of its own, "s1" waits for the new one. */
  setCurrentState(state: string): void;
  /** Whether the user goes on with another plan. */
  readonly newPlan: boolean;
  setNewPlan(newPlan: boolean): void;
}
