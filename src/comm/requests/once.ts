import { reactive } from 'vue';
import { readData } from '../tooler';

/** What is on its way. */
const underWay = reactive(new Set<string>());

/** The answer to an expired session never comes; what the next one sends isn't held up by it. */
const nameOf = (what: string): string => `${readData('key') ?? ''} ${what}`;

/** For buttons, which turn meanwhile. */
export const isUnderWay = (what: string): boolean => underWay.has(nameOf(what));

/** Does it unless it is being done already: a second press sends nothing, and gets null. */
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
