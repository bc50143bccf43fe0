import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';

const PACK = 2;
/** Place of hardware that stands on no bar. */
const UNPLACED = '-1';

/** The hardware that stands on the bars of sashes, such as their handles. */
export const placedMetalsOf = (fans: readonly PartFanData[]): PartMetalFanData[] =>
  fans.flatMap((fan) => childrenOf(fan, PartCode.METAL_FAN)).filter(({ position }) => position !== UNPLACED);

const isLevel = ({ edge }: PartMetalFanData): boolean => edge?.direction === 'horizontal';

/** Keeps what the user has chosen for a piece of a sash's hardware, for the one that replaces it. */
export class MetalChoices {
  private readonly giveItem: ((heir: PartMetalFanData) => void) | null;
  private readonly height: number | null;
  private readonly wasLevel: boolean;

  /** @param all defaults, too, and also what is no longer offered: for the same design after the catalog has changed it */
  constructor(metal: PartMetalFanData, all: boolean) {
    this.giveItem = itemOf(metal, all);
    this.height = metal.offsetDefault ? null : metal.offset;
    this.wasLevel = isLevel(metal);
  }

  get isEmpty(): boolean {
    return !this.giveItem && this.height === null;
  }

  giveTo(heir: PartMetalFanData): void {
    // On a level bar it is the bar's, and says nothing of a handle on an upright one.
    if (this.height !== null && isLevel(heir) === this.wasLevel) heir.offset = this.height;
    this.giveItem?.(heir);
  }
}

function itemOf(old: PartMetalFanData, all: boolean): ((heir: PartMetalFanData) => void) | null {
  const { metalPackUpdateTime, position, profileID, temMetal, type } = old;
  const isDefault = position === UNPLACED || !temMetal || profileID === temMetal.defaultID;
  const profile = all || !isDefault ? old.profile : null;
  // Withdrawn, or none was wanted.
  if (!profile) return all && profileID ? (heir) => void (heir.profileID = profileID) : null;
  return (heir) => {
    if (heir.type !== type || !(all || heir.temMetal?.optionIDs.includes(profile.id))) return;
    heir.profile = profile;
    if (type === PACK)
      heir.metalPackUpdateTime = all ? metalPackUpdateTime : (profile as ProfileMetalPackData).updateTime;
  };
}
