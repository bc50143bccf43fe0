import type { Catalog } from '../Catalog';
import type { Clock } from '../state/Clock';
import type { Customers } from '../state/Customers';
import type { Db } from '../state/Db';
import type { Codes } from '../state/members/Codes';
import type { Member, Members } from '../state/members/Members';
import type { Sessions } from '../state/members/Sessions';
import type { Signups } from '../state/members/Signups';
import type { Stores } from '../state/members/Stores';
import type { Orders } from '../state/orders/Orders';
import type { Models } from '../state/plans/Models';
import type { Plans } from '../state/plans/Plans';
import type { Presses } from '../state/Presses';
import type { Releases } from '../state/Releases';
import type { Fields } from './Fields';

/** What the endpoints work with. */
export interface Backend {
  readonly catalog: Catalog;
  readonly clock: Clock;
  readonly codes: Codes;
  readonly customers: Customers;
  readonly db: Db;
  readonly factoryOrders: Orders;
  readonly members: Members;
  readonly models: Models;
  /** Of the stores. */
  readonly orders: Orders;
  readonly plans: Plans;
  readonly presses: Presses;
  readonly releases: Releases;
  readonly sessions: Sessions;
  readonly signups: Signups;
  readonly stores: Stores;
  /** Ends the program with a sentence for the user. */
  readonly fail: (reason: string) => void;
  /** host:port as browsers and phones reach it. */
  readonly publicHost: string;
}

export interface Call {
  readonly backend: Backend;
  readonly fields: Fields;
  /** Who is signed in; refuses the call when nobody is. */
  readonly member: Member;
}

/** The payload of the reply. */
export type Answer = (call: Call) => unknown;

export interface Endpoint<T = any> {
  /** @param prepared what `prepare` has brought */
  readonly answer: (call: Call, prepared: T) => unknown;
  /** Adds or changes something: done as a whole or not at all, and once for each press. */
  readonly changes?: boolean;
  /** Work that a change needs before its transaction, which can't wait: reading files, checking passwords. */
  readonly prepare?: (call: Call) => Promise<T>;
  /** Needs no session. */
  readonly open?: boolean;
  /** Answers accounts that may not use the app, too. */
  readonly blocked?: boolean;
  /** For calls that are opened in a window: the address has the session's key, and a refusal is a page, too. */
  readonly page?: boolean;
  /** The answer is the whole body, not the payload of an envelope. */
  readonly bare?: boolean;
  /** Longest body, in bytes. Long ones are taken in only when a session's key comes before their large fields. */
  readonly limit?: number;
  /** The body of a refusal, where clients read another one than `datas.error`. */
  readonly refuse?: (text: string, code: number) => unknown;
}

/**
 * Calls by the name that clients use; a new call is a new row. One that needs a session and answers a payload is its
 * function alone:
 *
 *     'setting/list': ({ backend }) => backend.catalog.tables.settings,
 */
export type Endpoints = Readonly<Record<string, Endpoint | Answer>>;

/** The row of a call that adds or changes something. */
export const change = <T>(answer: Endpoint<T>['answer'], more: Omit<Endpoint<T>, 'answer'> = {}): Endpoint<T> => ({
  ...more,
  answer,
  changes: true,
});

/** A payload with values that stand beside it in the reply. */
export class Extended {
  constructor(
    readonly datas: unknown,
    readonly more: Readonly<Record<string, unknown>>,
  ) {}
}

/** A payload that is JSON text already. */
export class JsonText {
  constructor(readonly text: string) {}
}

/** A reply that is no JSON. */
export class Content {
  constructor(
    readonly type: string,
    readonly body: Uint8Array,
    /** `policy`: what a page may load and run. */
    readonly more: { readonly status?: number; readonly policy?: string } = {},
  ) {}
}
