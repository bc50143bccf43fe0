import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { sideOf } from '@edit/document/profiles/sideOf';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableFanUtil } from './VariableFanUtil';
import { VariableTransferUtil } from './VariableTransferUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;

/** By track up, then split down. */
const fansOf = (leaf: PartLeafData): PartFanData[] => PartUtil.retrieveFansByLeaf(leaf);

/** What the bar beside a leaf takes from its width or height, in mm. */
function coverOf({ area }: PartLeafData, side: number): number {
  const bar = area!.edges[side]!.superPart;
  const place = sideOf(bar!.edge!, area!.center);
  return ShapeUtil.getSectionMovset(bar!, place) * place;
}

const besides = ({ area }: PartLeafData, side: number): string =>
  VariableUtil.wrap(VariableLeafUtil.YF_KEYS[area?.edges[side]?.superPart?.code ?? ''] ?? '无');

/** Variables of leaves. Each operation is named like its variable; lengths in mm, areas in m². */
export class VariableLeafUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.LEAF]: 2,
  };

  /** What the bar beside a leaf is called; "无" stands for any other. */
  static readonly YF_KEYS: Readonly<Record<string, string>> = {
    [PartCode.SECTION_FRAME]: '框',
    [PartCode.SECTION_STICK]: '梃',
  };

  /** Whether formulas about the part may ask for a leaf's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableFanUtil.validate(part) || VariableTransferUtil.validate(part)
      ? 1
      : VariableLeafUtil.VAILDATE_PARTS[part.code];
  }

  static zszhk(leaf: PartLeafData): boolean {
    return leaf.hasTransfer;
  }

  static zswth(leaf: PartLeafData): number {
    return float(leaf.width, 2);
  }

  static zshigh(leaf: PartLeafData): number {
    return float(leaf.height, 2);
  }

  static zsarea(leaf: PartLeafData): number {
    return float(leaf.width * leaf.height * 1e-6, 4);
  }

  static zsprc(leaf: PartLeafData): number {
    return float(leaf.price, 2);
  }

  // --- sashes ---

  static zshcnt(leaf: PartLeafData): number {
    return leaf.numActives;
  }

  static zsbcnt(leaf: PartLeafData): number {
    return leaf.numGlasses;
  }

  static zsscnt(leaf: PartLeafData): number {
    return leaf.numYarns;
  }

  static zsfcnt(leaf: PartLeafData): number {
    return leaf.numGauzes;
  }

  static zsfg(leaf: PartLeafData): number {
    return leaf.numSplits;
  }

  static zsgd(leaf: PartLeafData): number {
    return leaf.numTracks;
  }

  static zsbwth(leaf: PartLeafData): number {
    return VariableLeafUtil.glassFan(leaf)?.layout.length ?? 0;
  }

  static zsswth(leaf: PartLeafData): number {
    return VariableLeafUtil.yarnFan(leaf)?.layout.length ?? 0;
  }

  static zsbszt(leaf: PartLeafData): number {
    return VariableLeafUtil.glassFan(leaf)?.rail?.numRails ?? 0;
  }

  static zssszt(leaf: PartLeafData): number {
    return VariableLeafUtil.yarnFan(leaf)?.rail?.numRails ?? 0;
  }

  /** The first sash with glass, fixed or not, and the first with a screen. */
  static glassFan(leaf: PartLeafData): PartFanData | null {
    return PartUtil.retrieveFanGlassInFans(fansOf(leaf));
  }

  static yarnFan(leaf: PartLeafData): PartFanData | null {
    return PartUtil.retrieveFanYarnInFans(fansOf(leaf));
  }

  // --- what surrounds it; sides count from the left, clockwise ---

  /** Between the visible lines of the bars around it. */
  static zsnwth(leaf: PartLeafData): number {
    return leaf.area!.bounds.width - coverOf(leaf, 0) - coverOf(leaf, 2);
  }

  static zsnhigh(leaf: PartLeafData): number {
    return leaf.area!.bounds.height - coverOf(leaf, 1) - coverOf(leaf, 3);
  }

  static zszyf(leaf: PartLeafData): string {
    return besides(leaf, 0);
  }

  static zssyf(leaf: PartLeafData): string {
    return besides(leaf, 1);
  }

  static zsyyf(leaf: PartLeafData): string {
    return besides(leaf, 2);
  }

  static zsxyf(leaf: PartLeafData): string {
    return besides(leaf, 3);
  }
}
