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
 * A customer may have another number by now than when their windows were drawn. So may they have moved, or have two houses:
 * only a later record can know better than the plans where these go.
 * @param now what the customer's record says
 * @param known what the plans say
 * @returns what of it is news; null for nothing
 */
export function customerNews(name: string, now: Contact, known: Contact, isLater: boolean): News | null {
  const isNew = (key: keyof Contact): boolean => now[key] !== '' && now[key] !== known[key];
  const [tel, address] = [isNew('tel'), isLater && isNew('address')];
  const texts = [tel && `手机 ${now.tel}`, address && `工程地址 ${now.address}`].filter(Boolean);
  const question = `“${name}”的顾客资料中是：${texts.join('，')}。是否用于该订单？`;
  return texts.length > 0 ? { tel, address, question } : null;
}
