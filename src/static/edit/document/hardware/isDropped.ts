import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '../parts/PartData';

/** Hardware that the catalog no longer has is neither stored nor listed nor paid for. */
export function isDropped(part: PartData): boolean {
  return isPart(part, PartCode.METAL_FAN) && part.deleted;
}
