import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartSectionFanData } from '@edit/document/leaves/PartSectionFanData';
import type { PartAreaData } from '@edit/document/parts/PartAreaData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Kinds } from './kinds';
import { PartCode } from './PartCode';

const {
  FRAME,
  SECTION_FRAME,
  SECTION_FRAME_ACCESS,
  SECTION_SILL,
  STICK,
  SECTION_STICK,
  SECTION_STICK_ACCESS,
  LEAF,
  FAN,
  SECTION_FAN,
  SECTION_FAN_ACCESS,
  SECTION_BATTEN,
  STICK_FAN,
  SECTION_STICK_FAN,
  SECTION_STICK_FAN_BATTEN,
  SECTION_STICK_FAN_ACCESS,
  GLASS,
  YARN,
  GAUZE,
  TRANSFER,
  SECTION_TRANSFER,
  SECTION_TRANSFER_ACCESS,
  CORNER,
  SECTION_CORNER,
  SECTION_CORNER_ACCESS,
  METAL_FRAME,
  METAL_FAN,
} = PartCode;

/** Bars that have an accessory bar of their own kind. */
const ACCESSORIES: Readonly<Record<string, string>> = {
  [SECTION_FRAME]: SECTION_FRAME_ACCESS,
  [SECTION_STICK]: SECTION_STICK_ACCESS,
  [SECTION_FAN]: SECTION_FAN_ACCESS,
  [SECTION_STICK_FAN]: SECTION_STICK_FAN_ACCESS,
};

/** The kinds of parts: how the catalog names them, in which order they stand, what belongs to what. */
export abstract class PartVocabulary extends NoInstance {
  /** Part codes by scheme kind and the component's code in the catalog. */
  static readonly SCODES: Readonly<Record<string, Readonly<Record<string, string>>>> = {
    frame: { MZK: FRAME, KZL: SECTION_FRAME, KWJ: METAL_FRAME },
    stick: { HT: STICK, ST: STICK, TZL: SECTION_STICK },
    leaf: {
      MZS: LEAF,
      MDS: FAN,
      SZL: SECTION_FAN,
      YX: SECTION_BATTEN,
      BL: GLASS,
      SW: YARN,
      FDW: GAUZE,
      SWJ: METAL_FAN,
    },
    transfer: { MZHK: TRANSFER, ZHK: SECTION_TRANSFER },
    corner: { MZJ: CORNER, ZJL: SECTION_CORNER },
    stickFan: { MSZT: STICK_FAN, TZL: SECTION_STICK_FAN, YX: SECTION_STICK_FAN_BATTEN },
  };

  /** Accessory bars by scheme kind: every component that `SCODES` doesn't list. */
  static readonly CCODES: Readonly<Record<string, string>> = {
    frame: SECTION_FRAME_ACCESS,
    stick: SECTION_STICK_ACCESS,
    leaf: SECTION_FAN_ACCESS,
    stickFan: SECTION_STICK_FAN_ACCESS,
    transfer: SECTION_TRANSFER_ACCESS,
    corner: SECTION_CORNER_ACCESS,
  };

  /** Order of the kinds among children and along an edge, lowest first; kinds that aren't listed have 0. */
  static readonly PRIORITIES: Readonly<Record<string, number>> = {
    [SECTION_CORNER]: 1,
    [SECTION_FRAME]: 1,
    [SECTION_STICK]: 1,
    [SECTION_STICK_FAN]: 1,
    [SECTION_CORNER_ACCESS]: 2,
    [SECTION_FRAME_ACCESS]: 2,
    [SECTION_STICK_ACCESS]: 2,
    [SECTION_TRANSFER]: 3,
    [SECTION_TRANSFER_ACCESS]: 4,
    [SECTION_FAN]: 5,
    [SECTION_BATTEN]: 6,
    [SECTION_STICK_FAN_BATTEN]: 6,
    [SECTION_FAN_ACCESS]: 7,
    [SECTION_STICK_FAN_ACCESS]: 7,
    [GLASS]: 8,
    [YARN]: 8,
    [GAUZE]: 8,
    [METAL_FRAME]: 9,
    [METAL_FAN]: 10,
    [FAN]: 11,
    [LEAF]: 12,
    [FRAME]: 13,
    [SECTION_SILL]: 999999,
  };

  static readonly CODE_SECTION_FAN: Kinds<PartSectionFanData> = new Set([
    SECTION_FAN,
    SECTION_FAN_ACCESS,
    SECTION_BATTEN,
  ]);

  /** Kinds that belong to a leaf. */
  static readonly LEAF_PARTS: ReadonlySet<string> = new Set([
    FAN,
    SECTION_BATTEN,
    SECTION_FAN,
    SECTION_FAN_ACCESS,
    SECTION_TRANSFER,
    SECTION_TRANSFER_ACCESS,
    GLASS,
    YARN,
    GAUZE,
    METAL_FAN,
  ]);

  /** Kinds that belong to a sash. */
  static readonly FAN_PARTS: ReadonlySet<string> = new Set([
    SECTION_BATTEN,
    SECTION_FAN,
    SECTION_FAN_ACCESS,
    SECTION_STICK_FAN,
    SECTION_STICK_FAN_BATTEN,
    SECTION_STICK_FAN_ACCESS,
    STICK_FAN,
    GLASS,
    YARN,
    GAUZE,
    METAL_FAN,
  ]);

  /** Parents that are no main part themselves. */
  static readonly PARENTS_NOT_MAIN: ReadonlySet<string> = new Set([
    GLASS,
    YARN,
    GAUZE,
    SECTION_BATTEN,
    SECTION_FAN,
    SECTION_FAN_ACCESS,
    SECTION_FRAME,
    SECTION_FRAME_ACCESS,
    FAN,
  ]);

  static readonly FILLS: Kinds<PartFillData> = new Set([GLASS, YARN, GAUZE]);

  /** Kinds that own an area of the design. */
  static readonly AREA_PARTS: Kinds<PartAreaData> = new Set([FRAME, LEAF, FAN, TRANSFER, GLASS, YARN, GAUZE]);

  /** Profile bars that have a numbered place in their part. */
  static readonly PLACED_BARS: Kinds<PartPositionData> = new Set([
    SECTION_FRAME,
    SECTION_FRAME_ACCESS,
    SECTION_SILL,
    SECTION_STICK,
    SECTION_STICK_ACCESS,
    SECTION_FAN,
    SECTION_FAN_ACCESS,
    SECTION_BATTEN,
    SECTION_STICK_FAN,
    SECTION_STICK_FAN_BATTEN,
    SECTION_STICK_FAN_ACCESS,
    SECTION_TRANSFER,
    SECTION_TRANSFER_ACCESS,
  ]);

  /** Profile bars. The accessory of a corner post isn't one: no record class serves it. */
  static readonly SECTIONS: Kinds<PartSectionData> = new Set([...PartVocabulary.PLACED_BARS, SECTION_CORNER]);

  /**
   * @param component the component's code in the catalog
   * @param access whether it is an accessory of the bar that the component stands for
   */
  static retrieveCode(component: string, schemeType: string, access = false): string | undefined {
    const codes = PartVocabulary.SCODES[schemeType];
    const code = codes && Object.hasOwn(codes, component) ? codes[component] : PartVocabulary.CCODES[schemeType];
    return (access && code && ACCESSORIES[code]) || code;
  }

  static retrievePriority(code: string): number {
    return Object.hasOwn(PartVocabulary.PRIORITIES, code) ? PartVocabulary.PRIORITIES[code]! : 0;
  }
}
