import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PartVocabulary } from '@edit/codes/PartVocabulary';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartData } from './PartData';
import type { PartSectionData } from './PartSectionData';

/** Answers questions about bars, above all about those that were divided into pieces. */
export class SectionUtil extends NoInstance {
  /** Kinds that may be divided: the part stays, its pieces are parts of the same class below it. */
  static readonly BREAKABLE_SECTIONS: ReadonlySet<string> = new Set([
    PartCode.SECTION_FRAME,
    PartCode.SECTION_FRAME_ACCESS,
    PartCode.SECTION_FAN,
    PartCode.SECTION_FAN_ACCESS,
    PartCode.SECTION_BATTEN,
    PartCode.SECTION_STICK_FAN_ACCESS,
    PartCode.SECTION_STICK_FAN_BATTEN,
    PartCode.GLASS,
    PartCode.YARN,
    PartCode.GAUZE,
  ]);

  /** Edge material that the pieces of a divided bar take from it. */
  static retrieveBreakSapwood(part: PartData | null): SapwoodData | null {
    return isPart(part, PartVocabulary.SECTIONS) ? part.sapwood : null;
  }

  /** Not on a piece of a divided edge: it follows the whole. */
  static baselineChangable(section: PartSectionData): boolean {
    return !section.edge || !(section.edge.split >= 0);
  }

  /** Whether the pieces count instead of the part. An accessory bar below it is none. */
  static breaked(part: PartData): boolean {
    if (!SectionUtil.BREAKABLE_SECTIONS.has(part.code)) return false;
    return childrenOf(part).some((child) => child.code === part.code);
  }

  /** On which side of its edge a bar is drawn: 0 and 1 wholly beside it, 0.5 across it. */
  static baselineView(baseline: number): number {
    return baseline < 0.5 ? 0 : baseline > 0.5 ? 1 : 0.5;
  }

  /** What is joined to the frame on one of its sides: left, top, right, bottom. */
  static outFramePart(frame: PartFrameData | null, side: number): PartData | null {
    if (!frame) return null;
    return [frame.rigupLeft, frame.rigupTop, frame.rigupRight, frame.rigupBottom][side] ?? null;
  }
}
