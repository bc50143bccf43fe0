interface Buyer {
  readonly name: string;
  readonly tel: string;
  readonly address: string;
}

/**
 * Notes below telephone and address of a form that still are those of another person, after a new name was typed over
 * theirs.
 * @param given the person that the form was filled in for
 */
export function whoseNotes(given: Buyer | null, now: Buyer): Omit<Buyer, 'name'> {
  const isRenamed = given !== null && given.name !== '' && !now.name.includes(given.name);
  const note = (key: 'tel' | 'address', what: string): string =>
    isRenamed && now[key] && now[key] === given[key] ? `“${given.name}”的${what}` : '';
  return { tel: note('tel', '手机'), address: note('address', '地址') };
}
