import { KXError } from './KXError';

/**
 * What the user asked for can't be done. Thrown by a command: the plan stays as it was, the history gets no step, and
 * the user reads why.
 */
export class RefusedError extends KXError {}
