import { Consts } from '../core/Consts';

export class CommandStateConsts extends Consts {
  static readonly INITIALIZE = 'initialize';
  static readonly IDLE = 'idle';
  static readonly RUNNING = 'running';
  static readonly FINISHED = 'finished';
}
