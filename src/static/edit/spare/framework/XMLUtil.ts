/*
 * Judges text by its first character alone, so leading whitespace fails.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';

export class XMLUtil extends NoInstance {
  static validate(text: string): boolean {
    return text.startsWith('<');
  }
}
