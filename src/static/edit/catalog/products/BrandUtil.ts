/*
 * Looks a brand up by its id, as a string key, in the session's list; an unknown id gives null.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { BrandData } from './BrandData';

/** Finds the loaded brands. */
export class BrandUtil extends NoInstance {
  static retrieveData(id: string | number | null | undefined): BrandData | null {
    return DWConfig.instance.brand.list.get(String(id)) ?? null;
  }
}
