import type { LOGICS } from '@edit/controllers/LOGICS';
import { KXObject } from '../core/KXObject';

export type LogicClasses = typeof LOGICS;

export type LogicName = keyof LogicClasses;

type Logics = { readonly [K in LogicName]: InstanceType<LogicClasses[K]> };

/** The editor's controllers, each built once. Their constructors can't reach one another: `instance` comes later. */
export class ReferLogics extends (KXObject as unknown as new () => KXObject & Logics) {
  static instance: ReferLogics;

  constructor(classes: LogicClasses) {
    super();
    for (const [name, Logic] of Object.entries(classes)) Object.assign(this, { [name]: new Logic() });
  }
}
