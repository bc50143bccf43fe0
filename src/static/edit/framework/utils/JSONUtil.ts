import { NoInstance } from '../core/NoInstance';

export class JSONUtil extends NoInstance {
  /** True when the text looks like a JSON map or list. */
  static validate(text: string): boolean {
    return text.startsWith('{') || text.startsWith('[');
  }
}
