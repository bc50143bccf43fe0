interface Contact {
  readonly tel: string;
  readonly address: string;
}

interface News {
  readonly tel: boolean;
  readonly address: boolean;
  /** Asks the user whether an order gets it. */
  readonly question: string;
}

/**
 * A customer may have moved since their windows were drawn, or have another number. They may have two houses, too, and a plan
 * may know better: only a record that was changed after the plans can have news.
 * @param now what the customer's record says
 * @param known what the plans say
 * @returns what of it is news; null for nothing
 */
export function customerNews(name: string, now: Contact, known: Contact): News | null {
  const isNew = (key: keyof Contact): boolean => now[key] !== '' && now[key] !== known[key];
  const [tel, address] = [isNew('tel'), isNew('address')];
  const texts = [
    tel && `手机 ${now.tel}（方案中 ${known.tel}）`,
    address && `工程地址 ${now.address}（方案中 ${known.address}）`,
  ].filter(Boolean);
  const question = `“${name}”的顾客资料已更新：${texts.join('，')}。是否用于该订单？`;
  return texts.length > 0 ? { tel, address, question } : null;
}
