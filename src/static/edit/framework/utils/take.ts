export type LetGo = () => void;

/**
 * Takes what only one tab may have at a time, by its name; null when another tab has it. The tab keeps it until it lets
 * go or is closed. In browsers without locks every tab gets it.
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
