import { PartSectionFanData } from './PartSectionFanData';

/** An accessory bar of a sash's side. */
export class PartSectionFanAccessData extends PartSectionFanData {
  override get thickness(): number {
    return 0;
  }

  override get outlined(): boolean {
    return false;
  }
}
