import { PartPositionData } from '../parts/PartPositionData';

/** A bar of a transfer frame. */
export class PartSectionTransferData extends PartPositionData {
  override get outlined(): boolean {
    return false;
  }
}
