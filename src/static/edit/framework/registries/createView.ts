import type { Views } from './Views';

/** The classes by name. The page fills it; without a screen there are none, and nothing has a view. */
export const VIEWS: Partial<Views> = {};

/** A view of the class with this name, or nothing without a screen. */
export function createView<K extends keyof Views>(
  name: K,
  ...args: ConstructorParameters<Views[K]>
): InstanceType<Views[K]> | null {
  const View = VIEWS[name] as (new (...args: unknown[]) => InstanceType<Views[K]>) | undefined;
  return View ? new View(...args) : null;
}
