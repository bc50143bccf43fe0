type Person = readonly [name: unknown, tel: unknown];

/** Another name with another telephone is another customer; one of the two alone is a correction. */
export const isSomebodyElse = ([name, tel]: Person, [otherName, otherTel]: Person): boolean =>
  name !== otherName && tel !== otherTel;
