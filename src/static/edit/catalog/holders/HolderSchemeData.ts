import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { SchemeBomCornerData } from '../schemes/SchemeBomCornerData';
import type { SchemeCornerData } from '../schemes/SchemeCornerData';
import type { SchemeData } from '../schemes/SchemeData';
import type { SchemeFrameData } from '../schemes/SchemeFrameData';
import type { SchemeGlassData } from '../schemes/SchemeGlassData';
import type { SchemeLeafData } from '../schemes/SchemeLeafData';
import type { SchemeRailData } from '../schemes/SchemeRailData';
import type { SchemeStickData } from '../schemes/SchemeStickData';
import type { SchemeStickFanData } from '../schemes/SchemeStickFanData';
import type { SchemeTransferData } from '../schemes/SchemeTransferData';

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
