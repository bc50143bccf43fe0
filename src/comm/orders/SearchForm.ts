import type { Clerk } from '@phone/store';
import { dateFormatForSecond } from '../tooler';

const DAY = 86_400_000;

/** First and last day of a span that ends today. */
export function lastDays(days: number): [string, string] {
  const now = Date.now();
  return [dateFormatForSecond(now - days * DAY), dateFormatForSecond(now)];
}

export const SPANS: readonly (readonly [label: string, days: number])[] = [
  ['最近一周', 7],
  ['最近一月', 30],
  ['最近半年', 182],
  ['最近一年', 365],
];

const empty = () => ({
  planname: '',
  customername: '',
  customertel: '',
  project_address: '',
  /** A clerk's sign-in name. */
  user_name: '',
  clerk_id: '',
  /** First and last day, "2027-01-05" or empty. */
  settimearr: ['', ''] as readonly [string, string],
});

export type SearchFields = ReturnType<typeof empty>;

/** What the upright lists can be searched for. It keeps its values from one opening to the next. */
export class SearchForm {
  fields = empty();
  clerk_truename = '';
  /** Where the picker of days stands. */
  day = dateFormatForSecond(Date.now());
  /** A last day can't be picked before the first one. */
  minDay = '';

  chooseClerk({ clerk_id, clerk_name, clerk_truename }: Clerk): void {
    this.fields.user_name = clerk_name;
    this.fields.clerk_id = clerk_id;
    this.clerk_truename = clerk_truename;
  }

  /** @param place 0 the first day, 1 the last one */
  chooseDay(place: 0 | 1, day: string): void {
    const [first, last] = this.fields.settimearr;
    this.fields.settimearr = place === 0 ? [day, last] : [first, day];
    this.day = day;
    if (place === 0) this.minDay = day;
  }

  chooseSpan(days: number): void {
    this.fields.settimearr = lastDays(days);
  }

  clearDays(): void {
    this.fields.settimearr = ['', ''];
  }

  reset(): void {
    this.fields = empty();
    this.clerk_truename = '';
  }
}

/** How the orders' requests name the fields. */
export const toOrderSearch = (fields: SearchFields, hasClerk = true): Record<string, unknown> => ({
  address: fields.project_address,
  buyer_name: fields.customername,
  buyer_phone: fields.customertel,
  ...(hasClerk && { add_username: fields.user_name }),
  settimearr: fields.settimearr,
});
