import type { JsonMap } from '@edit/framework/records/VO';

/**
 * What a model's file says of the plan that it was made from: its number, count, state, installation and log, and which
 * frames an order's line was about.
 */
const FORMER = new Set(['number', 'count', 'check_type', 'install', 'installDate', 'operation', 'hosts']);

/** What a new plan takes over from the file of a library model. */
export function designOfModel(file: JsonMap): JsonMap {
  return Object.fromEntries(Object.entries(file).filter(([key]) => !FORMER.has(key)));
}
