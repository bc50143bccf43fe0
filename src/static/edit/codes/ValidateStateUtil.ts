import { NoInstance } from '@edit/framework/core/NoInstance';
import { ValidateStateConsts } from './ValidateStateConsts';

const COLORS: Readonly<Record<string, string>> = {
  [ValidateStateConsts.PASSED]: '#0EB50E',
  [ValidateStateConsts.FAILED]: '#FF0000',
  [ValidateStateConsts.LIMIT_WARING]: '#F5A42A',
  [ValidateStateConsts.LIMIT_FAILED]: '#FF3333',
};

/** How validation states are shown; an unknown one counts as not validated. */
export class ValidateStateUtil extends NoInstance {
  static getValidateState(code: number | string): string {
    return ValidateStateConsts.LABELS[code] ?? ValidateStateConsts.LABELS[ValidateStateConsts.UN_CHECKED]!;
  }

  /** "#" and six hexadecimal digits. */
  static getValidateColor(code: number | string): string {
    return COLORS[code] ?? '#409EFF';
  }
}
