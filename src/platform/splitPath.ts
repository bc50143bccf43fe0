export const AREAS = ['_www', '_doc', '_documents', '_downloads'] as const;
export type Area = (typeof AREAS)[number];

/** The steps of a path, its area first. No name in it can lead out of the area. */
export function splitPath(path: string): string[] {
  const steps = path.split('/').filter((step) => step !== '' && step !== '.');
  const isInside =
    (AREAS as readonly string[]).includes(steps[0]!) && !steps.some((step) => /^\.\.$|[\\\0]/.test(step));
  if (!isInside) throw new Error(`不是本应用的文件：${path}`);
  return steps;
}

export const joinPath = (...parts: string[]): string => splitPath(parts.join('/')).join('/');
