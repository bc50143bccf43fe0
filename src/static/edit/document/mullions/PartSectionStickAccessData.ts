import { PartPositionData } from '../parts/PartPositionData';

/** An accessory bar of a mullion. */
export class PartSectionStickAccessData extends PartPositionData {
  override get outlined(): boolean {
    return false;
  }
}
