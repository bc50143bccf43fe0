import type { Coords, ProjectData } from './ProjectData';

/** Runs work in the given coordinates of the plan and always switches back, also after an error or a promise. */
export function withCoords<T>(plan: ProjectData, coords: Coords, work: () => T): T {
  const before = plan.coords;
  const back = (): void => {
    plan.coords = before;
  };
  plan.coords = coords;
  let result: T | undefined;
  try {
    result = work();
    return result instanceof Promise ? (result.finally(back) as T) : result;
  } finally {
    if (!(result instanceof Promise)) back();
  }
}
