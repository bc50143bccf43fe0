import { isSomebodyElse } from './isSomebodyElse';

/** Name, telephone, and where the window goes. */
type Buyer = readonly (string | undefined)[];

/**
 * Whether a window is ordered for somebody else, or for another place, than it was drawn for. Who corrects a digit means the
 * same customer, but nobody can tell, and a plan that stays as it was loses nothing. What was empty may be filled in.
 */
export const isPassedOn = (drawn: Buyer, ordered: Buyer): boolean =>
  drawn.some((text, i) => text && ordered[i] && text !== ordered[i]);

/**
 * Whether it surely goes into another opening, for which notes, photos and room of the first one may be wrong: the same
 * customer has but corrected or completed their address.
 */
export function isForOtherPlace([name, tel, ...place]: Buyer, [otherName, otherTel, ...otherPlace]: Buyer): boolean {
  if (name === otherName && tel === otherTel) return false;
  if (isSomebodyElse([name, tel], [otherName, otherTel])) return true;
  return place.some((text = '', i) => !text.includes(otherPlace[i] ?? '') && !otherPlace[i]!.includes(text));
}

/** Whether the next customer would read the first one's name in that of their window. */
export const isCalledAfter = (planname: string, [first]: Buyer, [next]: Buyer): boolean =>
  Boolean(first) && first !== next && planname.includes(first!);
