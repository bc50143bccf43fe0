export type LetGo = () => void;

/**
 * Takes what only one tab may have at a time, by its name; null when another one has it. It is taken until it is let go,
 * or until the page is gone. Browsers that can't tell give it to everybody.
 */
export const take = (name: string): Promise<LetGo | null> =>
  new Promise((resolve) => {
    const free = (): void => resolve(() => {});
    const locks = globalThis.navigator?.locks as LockManager | undefined;
    if (!locks) return free();
    locks
      .request(name, { ifAvailable: true }, (lock) =>
        lock ? new Promise<void>((letGo) => resolve(letGo)) : resolve(null),
      )
      .catch(free);
  });
