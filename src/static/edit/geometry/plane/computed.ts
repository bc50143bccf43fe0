/**
 * The digits for comparing computed lengths. Where exactly equal is asked for, the rounding of a double still doesn't
 * count: at the size of a plan it stays well below the ninth digit of a mm.
 */
export const computed = (digits: number): number => (digits < 0 ? 9 : digits);
