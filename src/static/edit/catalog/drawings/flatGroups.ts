/** The numbers of a flat list in groups of a size; an incomplete last group is left out. */
export function flatGroups(flat: readonly unknown[], size: number): number[][] {
  const groups: number[][] = [];
  for (let i = 0; i + size <= flat.length; i += size) groups.push(flat.slice(i, i + size).map(Number));
  return groups;
}
