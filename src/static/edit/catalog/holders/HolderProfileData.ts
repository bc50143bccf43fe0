import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { ProfileGauzeData } from '../materials/ProfileGauzeData';
import type { ProfileGlassData } from '../materials/ProfileGlassData';
import type { ProfileMetalData } from '../materials/ProfileMetalData';
import type { ProfileMetalPackData } from '../materials/ProfileMetalPackData';
import type { ProfileSectionData } from '../materials/ProfileSectionData';
import type { ProfileYarnData } from '../materials/ProfileYarnData';
import type { TechnicsData } from '../materials/TechnicsData';

/** The loaded profiles. */
export class HolderProfileData {
  glasses = new KeyedCollection<ProfileGlassData>();
  /** Security meshes. */
  gauzes = new KeyedCollection<ProfileGauzeData>();
  /** Insect screens. */
  yarns = new KeyedCollection<ProfileYarnData>();
  technics = new KeyedCollection<TechnicsData>();
  metals = new KeyedCollection<ProfileMetalData>();
  packs = new KeyedCollection<ProfileMetalPackData>();
  sections = new KeyedCollection<ProfileSectionData>();
  /** Catalog numbers of hardware that isn't loaded, by id. */
  numbersMetal: Record<string, string> = {};
  numbersMetalPack: Record<string, string> = {};
}
