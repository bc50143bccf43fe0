/** How opaque the canvas shows what the user has hidden: it can still be found and shown again. Pictures leave it out. */
export const PALE = 0.2;
