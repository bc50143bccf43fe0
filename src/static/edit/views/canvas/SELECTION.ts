/** The colour of what is selected. */
export const SELECTION = 0x2c88f0;
