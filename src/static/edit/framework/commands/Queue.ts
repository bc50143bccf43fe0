import { DestroyQueueExecutingError } from '../errors/errors';
import { QueueEvent } from '../events/QueueEvent';
import type { Command } from './Command';
import { QueueStateConsts } from './QueueStateConsts';
import { StateMachine } from './StateMachine';
import { QueueIdleState, QueueInitializeState, QueueRunningState } from './states';

const STATES = [QueueInitializeState, QueueIdleState, QueueRunningState];

/** Announces how a run of commands proceeds. */
export abstract class Queue extends StateMachine {
  protected running = false;

  constructor() {
    super(STATES);
  }

  /** From the start of a run to its end. */
  get executing(): boolean {
    return this.running;
  }

  queueStart(): void {
    this.state = QueueStateConsts.RUNNING;
    this.dispatchEvent(new QueueEvent(QueueEvent.QUEUE_START));
  }

  queueEnd(): void {
    this.state = QueueStateConsts.IDLE;
    this.dispatchEvent(new QueueEvent(QueueEvent.QUEUE_END));
  }

  stepStart(command: Command): void {
    this.dispatchEvent(new QueueEvent(QueueEvent.STEP_START, command));
  }

  stepEnd(command: Command): void {
    this.dispatchEvent(new QueueEvent(QueueEvent.STEP_END, command));
  }

  override destroy(): void {
    if (this.executing) throw new DestroyQueueExecutingError(this);
    super.destroy();
  }
}
