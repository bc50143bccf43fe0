/** Whether a name was but completed or corrected: most of 林小平 stays in 林晓平. Two people may share a family name. */
export function isSameName(name: string, next: string): boolean {
  if (name.includes(next) || next.includes(name)) return true;
  const kept = [...name].filter((letter, i) => letter === next[i]).length;
  return name.length === next.length && kept > name.length / 2;
}
