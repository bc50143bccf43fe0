/**
 * A customer may have moved since, or have another number; they may have two houses, too. So nothing is replaced.
 * @returns what stands below the field of a form when the customer's record says something else
 */
export const recordNote = (recorded: string | undefined, text: string): string =>
  recorded && recorded !== text ? `顾客资料：${recorded}` : '';
