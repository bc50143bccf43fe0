import { type Person, personOf } from '../people/CustomerForm';

/** A stored plan as lists have it; one that holds others is a folder. */
export interface PlanRecord {
  readonly id: string;
  readonly planname: string;
  readonly customername?: string;
  readonly customertel?: string;
  readonly address?: string;
  readonly plan_img?: string;
  /** Province, city and district, with blanks between them. */
  readonly area?: string;
  /** Community. */
  readonly street?: string;
  readonly same_level_projects?: readonly PlanRecord[];
}

/** Whom a plan is for, as far as lists say it. */
export function personOfPlan({ address = '', area = '', customername, customertel, street = '' }: PlanRecord): Person {
  const names = area.split(/\s+/).filter(Boolean);
  return {
    ...personOf(null),
    label: customername ?? '',
    tel: customertel ?? '',
    region: names.join(' '),
    communityName: street,
    projectAddress: address || (names.length === 3 ? [...names, street].join(' ').trim() : ''),
  };
}
