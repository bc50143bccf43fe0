/**
 * Whether a window is ordered for somebody else, or for another place, than it was drawn for. Who corrects a digit means the
 * same customer, but nobody can tell, and a plan that stays as it was loses nothing.
 * @param drawn name, telephone and address; what is empty may be filled in
 */
export const isPassedOn = (drawn: readonly (string | undefined)[], ordered: readonly (string | undefined)[]): boolean =>
  drawn.some((text, i) => text && ordered[i] && text !== ordered[i]);
