import { parentPart, sashPart } from '../parts/family';
import { PartPositionData } from '../parts/PartPositionData';

/** An accessory bar of a mullion inside a sash, named after its mullion. */
export class PartSectionStickFanAccessData extends parentPart(sashPart(PartPositionData)) {
  override get bale(): string {
    return super.bale;
  }

  override set bale(_value: string) {}

  override get outlined(): boolean {
    return false;
  }
}
