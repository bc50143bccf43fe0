interface Buyer {
  readonly name: string;
  readonly tel: string;
  readonly address: string;
}

/**
 * What stands below telephone and address of a form: another name may have been typed over that of the customer whose they are.
 * @param given whom it was filled in for
 */
export function whoseNotes(given: Buyer | null, now: Buyer): Omit<Buyer, 'name'> {
  const isRenamed = given !== null && given.name !== '' && !now.name.includes(given.name);
  const note = (key: 'tel' | 'address', what: string): string =>
    isRenamed && now[key] && now[key] === given[key] ? `“${given.name}”的${what}` : '';
  return { tel: note('tel', '手机'), address: note('address', '地址') };
}
