/*
 * Defines the state objects that commands and queues move between. The subclasses replace only the
 * name, which is the key StateMachine registers them under and StateUtil finds them by. Machines
 * built from the same class list share one object per state, so a state must not keep data about a
 * single command.
 */
import { KXObject } from '../core/KXObject';
import { CommandStateConsts } from './CommandStateConsts';
import { QueueStateConsts } from './QueueStateConsts';
import { RevokableCommandStateConsts } from './RevokableCommandStateConsts';

/** One state of a command or queue, with hooks for entering and leaving it. */
export class State extends KXObject {
  /**
   * The number keeps states without a name of their own from colliding in a store. This
   * initializer also runs for the subclasses, before their own name replaces it.
   */
  name = `state${this.vid}`;

  /**
   * Runs after the old state's freeze and before StateMachine sends STATE_CHANGE.
   */
  active(): void {}

  freeze(): void {}
}

export class CommandInitializeState extends State {
  override name: string = CommandStateConsts.INITIALIZE;
}

export class CommandIdleState extends State {
  override name: string = CommandStateConsts.IDLE;
}

export class CommandRunningState extends State {
  override name: string = CommandStateConsts.RUNNING;
}

export class CommandFinishedState extends State {
  override name: string = CommandStateConsts.FINISHED;
}

export class RevokableCommandUndoState extends State {
  override name: string = RevokableCommandStateConsts.UNDO;
}

export class RevokableCommandRedoState extends State {
  override name: string = RevokableCommandStateConsts.REDO;
}

export class QueueInitializeState extends State {
  override name: string = QueueStateConsts.INITIALIZE;
}

export class QueueIdleState extends State {
  override name: string = QueueStateConsts.IDLE;
}

export class QueueRunningState extends State {
  override name: string = QueueStateConsts.RUNNING;
}
