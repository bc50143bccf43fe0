import { SchemeType } from '@edit/codes/SchemeType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { SchemeBomCornerData } from './SchemeBomCornerData';
import type { SchemeCornerData } from './SchemeCornerData';
import type { SchemeFrameData } from './SchemeFrameData';
import type { SchemeGlassData } from './SchemeGlassData';
import type { SchemeLeafData } from './SchemeLeafData';
import type { SchemePartData } from './SchemePartData';
import type { SchemeRailData } from './SchemeRailData';
import type { SchemeStickData } from './SchemeStickData';
import type { SchemeStickFanData } from './SchemeStickFanData';
import type { SchemeTransferData } from './SchemeTransferData';

interface SchemesByType {
  frame: SchemeFrameData;
  leaf: SchemeLeafData;
  stick: SchemeStickData;
  stickFan: SchemeStickFanData;
  transfer: SchemeTransferData;
  glass: SchemeGlassData;
  corner: SchemeCornerData;
  bomCorner: SchemeBomCornerData;
  rail: SchemeRailData;
}

/** The scheme class of a known type; parts ask with a stored type and get the base of theirs. */
type SchemeOf<T extends string> = T extends keyof SchemesByType ? SchemesByType[T] : SchemePartData;

/** Finds the catalog's designs. */
export class SchemeUtil extends NoInstance {
  /** Ending of the holder's map of a scheme type: "leafs", "glasses". */
  static subfix(type: string): string {
    return type === SchemeType.GLASS ? 'es' : 's';
  }

  static retrieveData<T extends string>(id: string | number | null | undefined, type: T): SchemeOf<T> | null {
    const name = `${type}${SchemeUtil.subfix(type)}`;
    const map = (DWConfig.instance.scheme as object as Record<string, KeyedCollection<SchemeOf<T>> | undefined>)[name];
    return map?.get(String(id)) ?? null;
  }

  /** The first corner post of any series that is built on the catalog's corner. */
  static retrieveBomCornerByCornerID(cornerID: string | number): SchemeBomCornerData | null {
    const wanted = String(cornerID);
    return DWConfig.instance.scheme.bomCorners.toArray().find((corner) => corner.cornerID === wanted) ?? null;
  }
}
