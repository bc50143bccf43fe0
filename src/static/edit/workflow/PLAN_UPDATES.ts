import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { Command } from '@edit/framework/commands/Command';
import type { DWCommand } from '@edit/framework/commands/DWCommand';

/** A search that runs when it is executed. */
export type OutdatedCheck = DWCommand & { readonly outdated: boolean };

/**
 * Commands that bring a stored plan in line with today's catalog and rules. Start-up enters them; the steps of those it
 * leaves out are skipped.
 */
export interface PlanUpdates {
  /** Checks the plan by the store's rules, and calculates one that passes. @param tip shows what happens */
  validate?: (plan: ProjectData, tip?: boolean) => Command;
  /** Holds a plan that has passed against the limits once more, after its sizes were worked out anew. */
  checkLimits?: (plan: ProjectData) => void;
  /** Has a calculated plan remember its cut list. */
  keepCuts?: (plan: ProjectData) => void;
  /** Finds frames, mullions and leaves whose design was changed since. @param change also takes the new designs over */
  checkSchemes?: (change: boolean) => OutdatedCheck;
  /** Finds glass, colours, screens and hardware that are no longer offered. */
  checkDatas?: () => OutdatedCheck;
}

export const PLAN_UPDATES: PlanUpdates = {};
