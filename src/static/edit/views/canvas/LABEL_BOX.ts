/** The box leaves out the empty room above and below digits, so that it hides no other line. */
export const LABEL_BOX = { paddingTop: -14, paddingBottom: -14, paddingLeft: 4, paddingRight: 4 };
