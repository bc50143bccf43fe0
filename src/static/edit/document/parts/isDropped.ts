import { PartCode } from '../codes/PartCode';
import { isPart } from './kinds';
import type { PartData } from './PartData';

/** Hardware that the catalog no longer has is neither stored nor listed nor paid for. */
export function isDropped(part: PartData): boolean {
  return isPart(part, PartCode.METAL_FAN) && part.deleted;
}
