import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { SchemeBomCornerData } from '../resources/SchemeBomCornerData';
import type { SchemeCornerData } from '../resources/SchemeCornerData';
import type { SchemeData } from '../resources/SchemeData';
import type { SchemeFrameData } from '../resources/SchemeFrameData';
import type { SchemeGlassData } from '../resources/SchemeGlassData';
import type { SchemeLeafData } from '../resources/SchemeLeafData';
import type { SchemeRailData } from '../resources/SchemeRailData';
import type { SchemeStickData } from '../resources/SchemeStickData';
import type { SchemeStickFanData } from '../resources/SchemeStickFanData';
import type { SchemeTransferData } from '../resources/SchemeTransferData';

/**
 * The loaded designs. Each map is named after its SchemeType, which look-ups rely on. As in all holders, a map keeps one
 * record for an id, and the first one stays: parts compare their schemes by identity.
 */
export class HolderSchemeData {
  frames = new KeyedCollection<SchemeFrameData>();
  leafs = new KeyedCollection<SchemeLeafData>();
  sticks = new KeyedCollection<SchemeStickData>();
  transfers = new KeyedCollection<SchemeTransferData>();
  glasses = new KeyedCollection<SchemeGlassData>();
  corners = new KeyedCollection<SchemeCornerData>();
  bomCorners = new KeyedCollection<SchemeBomCornerData>();
  stickFans = new KeyedCollection<SchemeStickFanData>();
  rails = new KeyedCollection<SchemeRailData>();
  /** Stays empty: sills have no designs. */
  sills = new KeyedCollection<SchemeData>();
}
