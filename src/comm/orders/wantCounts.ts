import type { StateCounts } from './StateCounts';

const SUBMITTED = [2, 3, 4, 5, 6];

/** How many intentions a tab holds. @param isOnSide whose first tab adds up all others */
export function countWant(counts: StateCounts, tab: string | number, isOnSide = false): number {
  if (tab === 'app_submit') return counts.sum(...SUBMITTED);
  if (tab === '0') return counts.of('000');
  if (tab === 'all_pre' && isOnSide) return counts.sum('is_pre_order', ...SUBMITTED, '000');
  return counts.of(tab);
}
