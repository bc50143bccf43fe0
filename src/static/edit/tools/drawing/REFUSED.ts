/** The colour in which tools show what a release wouldn't do. */
export const REFUSED = 0xff3300;
