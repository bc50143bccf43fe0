import { createHash } from 'node:crypto';

/** The stored form of a session's key, which can't be used to sign in. */
export const hashOf = (key: string): string => createHash('sha256').update(key).digest('hex');
