/*
 * Holds the names under which the undo and redo state objects are stored and found.
 */
import { NoInstance } from '../core/NoInstance';

export class RevokableCommandStateConsts extends NoInstance {
  static readonly UNDO = 'undo';
  static readonly REDO = 'redo';
}
