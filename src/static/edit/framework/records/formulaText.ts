import type { VO } from './VO';

/** A stored formula as the formula parser reads it: with single quotes. */
export const formulaText = (record: VO, key: string): string =>
  (record.getProperty(key) as string).replaceAll('"', "'");
