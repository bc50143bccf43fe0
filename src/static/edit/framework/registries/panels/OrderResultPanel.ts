import type { Panel } from './Panel';

export interface OrderResultPanel extends Panel {
  /** Whether the user goes on with another plan. */
  readonly newPlan: boolean;
  /** "s0" asks whether each frame becomes an order of its own, "s1" waits for the new one. */
  setCurrentState(state: string): void;
  setNewPlan(newPlan: boolean): void;
  /** The lines that a split has made: the first can be opened. */
  setCreated(lines: readonly { readonly plan_id?: unknown }[]): void;
  /** @param seconds until it goes on by itself */
  startTimer(seconds: number): void;
  stopTimer(): void;
}
