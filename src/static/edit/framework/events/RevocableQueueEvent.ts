import { QueueEvent } from './QueueEvent';

/** The history undoes or redoes a command. */
export class RevocableQueueEvent extends QueueEvent {
  static readonly UNDO_START = 'undoStart';
  static readonly UNDO_END = 'undoEnd';
  static readonly REDO_START = 'redoStart';
  static readonly REDO_END = 'redoEnd';
}
