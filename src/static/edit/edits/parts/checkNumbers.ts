import { RefusedError } from '@edit/framework/errors/RefusedError';

const WRONG = '请输入正确的数字';

/** Refuses values that are no finite numbers: a plan that stored one could never be read again. */
export function checkNumbers(...values: readonly unknown[]): void {
  if (!values.every((value) => Number.isFinite(value))) throw new RefusedError(WRONG);
}

/** Refuses sizes that nothing can have. */
export function checkSizes(...values: readonly unknown[]): void {
  checkNumbers(...values);
  if (!values.every((value) => Number(value) > 0)) throw new RefusedError(WRONG);
}
