import type { Backend } from './calls/Endpoint';
import { Catalog } from './Catalog';
import type { DemoStore } from './demo/DemoStore';
import { Clock } from './state/Clock';
import { Customers } from './state/Customers';
import type { Db } from './state/Db';
import { Codes } from './state/members/Codes';
import { Members, type Secret } from './state/members/Members';
import { Sessions } from './state/members/Sessions';
import { Signups } from './state/members/Signups';
import { Stores } from './state/members/Stores';
import { Orders } from './state/orders/Orders';
import { Models } from './state/plans/Models';
import { PlanFileStore } from './state/plans/PlanFileStore';
import { Plans } from './state/plans/Plans';
import { Presses } from './state/Presses';
import { Releases } from './state/Releases';
import { stock } from './state/stock';

interface Settings extends Pick<Backend, 'fail' | 'publicHost'> {
  readonly demo: DemoStore;
  /** Under which browsers reach the program, with a slash at its end. */
  readonly url: string;
  /** Of all demo accounts that have none of their own. */
  readonly password: Secret;
  /** In seconds. */
  readonly approveAfter: number;
  /** Shows the codes that a telephone would get. */
  readonly say: (text: string) => void;
  /** Folder of the built pages. */
  readonly staticDir?: string;
}

/** Makes the state of all servers, and puts the demo store into a new database. */
export function createBackend(db: Db, { demo, fail, publicHost, url, ...settings }: Settings): Backend {
  const clock = new Clock();
  const catalog = new Catalog(demo, url);
  const members = new Members(db, clock, settings.password, demo);
  const stores = new Stores(db, catalog);
  const plans = new Plans(db, clock, new PlanFileStore(db, url), catalog.areaText, stores, members, demo);
  const models = new Models(db, clock, catalog, plans);
  const parts = { catalog, clock, db, members, models, plans, stores };
  const backend: Backend = {
    ...parts,
    fail,
    publicHost,
    codes: new Codes(db, clock, settings.say),
    customers: new Customers(db, clock, catalog.areaText, demo),
    factoryOrders: new Orders(parts, true),
    orders: new Orders(parts, false),
    presses: new Presses(db, clock),
    releases: new Releases(publicHost, settings.staticDir),
    sessions: new Sessions(db, members, clock),
    signups: new Signups(db, clock, members, settings.approveAfter),
  };
  stock(backend);
  return backend;
}
