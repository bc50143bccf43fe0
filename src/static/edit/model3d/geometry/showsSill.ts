/** The sills that a setting picks: 0 none, 1 all, 2 and 3 without those of one kind. */
export function showsSill(mode: number, number: string, position: string): boolean {
  if (mode === 2) return number !== 'SILL_A' || position === 'WS_1';
  if (mode === 3) return number !== 'SILL_B';
  return mode === 1;
}
