import { createHash } from 'node:crypto';

/** What is stored of a session's key: whoever reads the database can't sign in with it. */
export const hashOf = (key: string): string => createHash('sha256').update(key).digest('hex');
