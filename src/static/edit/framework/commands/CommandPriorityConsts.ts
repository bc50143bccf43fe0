import { Consts } from '../core/Consts';

export class CommandPriorityConsts extends Consts {
  static readonly NORMAL = 0;
  /** First in the waiting line. */
  static readonly HIGH = 1;
  /** At once, beyond the limit of a queue. */
  static readonly HIGHEST = 2;
}
