import { NoInstance } from './NoInstance';

/** Base of the library's constant tables. */
export abstract class Consts extends NoInstance {
  static readonly INIT = 'initialized';
  /** The kind under which error classes are numbered. */
  static readonly KX_ERROR = 'kxError';
}
