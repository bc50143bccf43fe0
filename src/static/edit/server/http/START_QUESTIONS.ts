import { RunMode } from '@edit/framework/session/RunMode';
import type { PostOptions } from './HttpUtils';
import type { Fields } from './request';

/** What a load sends, without the session key. Files have no fields. */
export type Question = readonly [url: string, fields: Fields | null, options?: PostOptions];
type Call = readonly [url: string, fields: Fields, options?: PostOptions];

interface Session {
  readonly cvnHost: string | null;
  readonly erpHost: string | null;
  readonly runMode: string;
}

/**
 * What every session asks at its start. The page sends these questions while the editor is still on its way, and the
 * commands that ask them in their turn find the answers: both take them from here, so that they are the same.
 */
export const START_QUESTIONS = {
  // Never a kept reply: it names the server that says which replies are out of date.
  store: ({ cvnHost, erpHost, runMode }: Session, store_id: string | null): Call =>
    runMode === RunMode.ERP
      ? [`${erpHost}api/stores/getone`, { store_id }, { timeoutSec: 30 }]
      : [
          `${cvnHost}mapi/index.php?app=store&fnn=getone`,
          { store_id, app: 'store', fnn: 'getone' },
          { timeoutSec: 30 },
        ],

  settings: ({ erpHost }: Session): Call => [`${erpHost}api/setting/list`, {}, { timeoutSec: 30, cache: true }],

  printPlans: ({ cvnHost, erpHost, runMode }: Session, planType: string): Call =>
    runMode === RunMode.ERP && planType === RunMode.ERP
      ? [`${erpHost}api/printinfo/getlist`, { tag: 'Erpdesign' }, { shared: true }]
      : [`${cvnHost}mapi/index.php`, { tag: 'Store', app: 'printinfo', fnn: 'getlist' }, { cache: true }],

  brands: ({ erpHost, runMode }: Session, type: string): Call => [
    `${erpHost}api/brands/search`,
    { run_mode: runMode, type },
    { cache: true },
  ],

  orderTypes: ({ erpHost }: Session): Call => [
    `${erpHost}api/basic_formType/getlist`,
    { id: 1, sid: 7 },
    { cache: true },
  ],

  // Never a kept reply: the plan may have been saved since.
  plan: ({ cvnHost, erpHost, runMode }: Session, planType: string, id: string): Call =>
    runMode === RunMode.CVN || planType === RunMode.CVN
      ? [`${cvnHost}mapi/index.php`, { id, app: 'userplan', fnn: 'getone' }, { timeoutSec: 60 }]
      : [`${erpHost}api/userplan/getone`, { id }, { timeoutSec: 60 }],
};
