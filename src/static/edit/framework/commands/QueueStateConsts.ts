import { Consts } from '../core/Consts';

export class QueueStateConsts extends Consts {
  static readonly INITIALIZE = 'initialize';
  static readonly IDLE = 'idle';
  static readonly RUNNING = 'running';
}
