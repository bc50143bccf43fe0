import { Consts } from '@edit/framework/core/Consts';

export class UIStateConsts extends Consts {
  static readonly INITIALIZE = 'initialize';
  static readonly READY = 'ready';
}
