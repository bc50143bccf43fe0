interface Contact {
  readonly tel: string;
  readonly address: string;
}

interface News {
  readonly about: keyof Contact;
  /** Asks the user whether an order gets it. */
  readonly question: string;
}

const NAMES = { tel: '手机', address: '工程地址' } as const;

/**
 * A customer may have moved since their windows were drawn, or have another number. They may have two houses, too, and a plan
 * may know better: only a record that was changed after the plans can have news. It doesn't say what was changed in it, so
 * that each is a question of its own.
 * @param now what the customer's record says
 * @param known what the plans say
 */
export function customerNews(name: string, now: Contact, known: Contact): News[] {
  return (['tel', 'address'] as const)
    .filter((about) => now[about] !== '' && now[about] !== known[about])
    .map((about) => ({
      about,
      question: `“${name}”的顾客资料已更新：${NAMES[about]} ${now[about]}（方案中 ${known[about]}）。是否用于该订单？`,
    }));
}
