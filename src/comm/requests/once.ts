import { reactive } from 'vue';
import { readData } from '../tooler';

/** Work that hasn't ended. */
const underWay = reactive(new Set<string>());

/** Separate for each session: a request of an expired one never ends, and mustn't hold up the next one. */
const nameOf = (what: string): string => `${readData('key') ?? ''} ${what}`;

/** For buttons, which show a sign meanwhile. */
export const isUnderWay = (what: string): boolean => underWay.has(nameOf(what));

/** Runs the work, unless the same is running already: then a second press sends nothing, and gets null. */
export async function once<T>(what: string, work: () => Promise<T>): Promise<T | null> {
  const name = nameOf(what);
  if (underWay.has(name)) return null;
  underWay.add(name);
  try {
    return await work();
  } finally {
    underWay.delete(name);
  }
}
