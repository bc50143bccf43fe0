/*
 * Cuts extension and file name out of a path by its last separator.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';

export class FileUtil extends NoInstance {
  /** In lower case, without the point. */
  static getExtension(path: string): string | undefined {
    const at = path.lastIndexOf('.');
    return at < 0 ? undefined : path.slice(at + 1).toLowerCase();
  }

  static getName(path: string): string {
    // Backslashes become slashes first, so both path styles split alike.
    return path.replaceAll('\\', '/').split('/').pop()!;
  }
}
