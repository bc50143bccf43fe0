import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { ProfileGauzeData } from '../resources/ProfileGauzeData';
import type { ProfileGlassData } from '../resources/ProfileGlassData';
import type { ProfileMetalData } from '../resources/ProfileMetalData';
import type { ProfileMetalPackData } from '../resources/ProfileMetalPackData';
import type { ProfileSectionData } from '../resources/ProfileSectionData';
import type { ProfileYarnData } from '../resources/ProfileYarnData';
import type { TechnicsData } from '../resources/TechnicsData';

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
