import { parentPart, sashPart } from './family';
import { PartPositionData } from './PartPositionData';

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
