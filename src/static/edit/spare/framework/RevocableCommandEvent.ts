/*
 * Names the event types for the start and end of an undo and of a redo.
 */
import { CommandEvent } from '@edit/framework/events/CommandEvent';

/** A command is undone or redone. */
export class RevocableCommandEvent extends CommandEvent {
  static readonly UNDO_START = 'undoStart';
  static readonly UNDO_END = 'undoEnd';
  static readonly REDO_START = 'redoStart';
  static readonly REDO_END = 'redoEnd';
}
