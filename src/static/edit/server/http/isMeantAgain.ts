import { type Fields, toPairs } from './request';

/** Without the name of the call. The session may be another one by now, and a plan that was new is to be copied. */
const textOf = ({ app, fnn, key, request_id, saveAs, ...fields }: Fields): string => toPairs(fields);

/** Whether two calls say the same. */
export const isSame = (one: Fields, other: Fields): boolean => textOf(one) === textOf(other);

/**
 * What is wanted by now and wasn't when a call went out first. Others may have changed the rest in the record that came of
 * it. A text that was taken away is empty.
 * @param between what was wanted meanwhile, and may have arrived: it counts also where it was taken back
 */
export const changedSince = (first: Fields, wish: Fields, between: readonly Fields[] = []): Fields =>
  Object.fromEntries(
    Object.keys(Object.assign({}, first, ...between, wish))
      .filter((name) =>
        [...between, wish].some((one) => !isSame({ [name]: first[name] ?? '' }, { [name]: one[name] ?? '' })),
      )
      .map((name) => [name, wish[name] ?? '']),
  );

/**
 * Whether somebody who presses again means a call that got no answer. The rule is the same everywhere:
 *
 * - Servers know a call by its id and do it once, so a lost one goes out again as it was, and what was corrected since
 *   follows as a change.
 * - It is remembered by the page, in `Changes` and the phone's `press`; what would cost money twice also by the device, in
 *   `LastingCalls`; and by the draft or the kept plan that it was made from, as long as there is one.
 * - It is forgotten with its answer, or once the user has seen in another way what became of it.
 * - Who has given its form up and fills in something else means something else.
 *
 * @param isAbout whether a corrected wish is still about the same
 */
export const isMeantAgain = (
  lost: Fields,
  wish: Fields,
  isGivenUp: boolean,
  isAbout: (lost: Fields) => boolean,
): boolean => (isGivenUp ? isSame(lost, wish) : isAbout(lost));
