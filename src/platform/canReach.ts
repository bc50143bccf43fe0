/** Whether a server answers at all. It is asked without the address's query, which may hold a key. */
export const canReach = (url: string): Promise<boolean> =>
  fetch(url.replace(/[?#].*/, ''), { method: 'HEAD', mode: 'no-cors', cache: 'no-store' }).then(
    () => true,
    () => false,
  );
