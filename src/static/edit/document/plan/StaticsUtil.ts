import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Journal } from '@edit/framework/records/Journal';
import type { PartFillData } from '../fills/PartFillData';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import type { ProjectData } from './ProjectData';

const { FRAME, CORNER, STICK, TRANSFER, LEAF, FAN, GLASS, YARN } = PartCode;

const LETTERS: Readonly<Record<string, string>> = {
  [FRAME]: 'K',
  [CORNER]: 'Z',
  [STICK]: 'T',
  [TRANSFER]: 'R',
  [LEAF]: 'L',
};

/** What a part's label names when its host isn't a frame and belongs to none. */
const NO_FRAME = 'Q1';

const leafsOf = (frame: PartData): PartLeafData[] => childrenOf(frame, LEAF);
const opensLeaf = (leaf: PartLeafData): boolean => leaf.type !== LeafType.BRIGHT;
const fixedFan = (fan: PartFanData): boolean => fan.openMode === FanOpenMode.BRIGHT;

/** The sashes of a leaf, or of those leaves of a frame that count. */
function fansOf(part: PartData, counts: (leaf: PartLeafData) => boolean = () => true): PartFanData[] {
  const leafs = part.code === FRAME ? leafsOf(part).filter(counts) : [part];
  return leafs.flatMap((leaf) => childrenOf(leaf, FAN));
}

/** The sash's first fill, unless the user has cancelled it. */
function keptFill(fan: PartFanData | null): PartFillData | null {
  const fill = PartUtil.retrieveFillInFan(fan);
  return fill && !fill.cancle ? fill : null;
}

/** Hands out the short labels of parts and counts what a frame or leaf holds. */
export class StaticsUtil extends NoInstance {
  /** Letters of sashes by their type. */
  static readonly BALES: Readonly<Record<number, string>> = {
    [FanType.BRIGHT]: 'G',
    [FanType.GLASS]: 'H',
    [FanType.YARN]: 'S',
    [FanType.GAUZE]: 'D',
  };

  /** By letter, one less than the number handed out last. The open plan's; `restoreNumber` follows a change of plan. */
  static SERIALS: Record<string, number> = {};

  // --- labels ---

  static retrieveBaleLabel(part: PartData): string | undefined {
    return isPart(part, FAN) ? StaticsUtil.BALES[part.type] : LETTERS[part.code];
  }

  /** The next label of a letter: K1, K2 and so on. */
  static createNumber(letter: string): string {
    const last = StaticsUtil.SERIALS[letter];
    const next = last === undefined ? 0 : last + 1;
    Journal.assign(StaticsUtil, 'SERIALS', { ...StaticsUtil.SERIALS, [letter]: next });
    return `${letter}${next + 1}`;
  }

  /** Groups of mullions that share a span equally are numbered together with transfers. */
  static retrieveGroupKey(): string {
    return 'R';
  }

  static retrieveGroupLabel(): string {
    return StaticsUtil.createNumber(StaticsUtil.retrieveGroupKey());
  }

  /** Lets the numbering go on after the highest label of each letter in the plan. */
  static restoreNumber(plan: ProjectData): void {
    const highest: Record<string, number> = {};
    const note = (letter: string, label: string): void => {
      highest[letter] = Math.max(highest[letter] ?? 0, Math.floor(Number(label.slice(1))) || 0);
    };
    for (const part of plan.partsOf(FRAME, CORNER, STICK, TRANSFER, LEAF, FAN)) {
      const letter = part.data.bale ? StaticsUtil.retrieveBaleLabel(part) : undefined;
      if (letter) note(letter, part.bale);
      if (isPart(part, STICK)) note(StaticsUtil.retrieveGroupKey(), part.equipartitionGroup);
    }
    const serials = Object.entries(highest).map(([letter, number]): [string, number] => [letter, number - 1]);
    Journal.assign(StaticsUtil, 'SERIALS', Object.fromEntries(serials));
  }

  static getNumber(): Record<string, number> {
    return StaticsUtil.SERIALS;
  }

  static clearNumber(): Record<string, number> {
    const old = StaticsUtil.SERIALS;
    Journal.assign(StaticsUtil, 'SERIALS', {});
    return old;
  }

  /** The label of the frame that the part counts to. */
  static retrieveBelongBale(part: PartData): string {
    const host = PartUtil.getHost(part);
    if (isPart(host, FRAME)) return host.bale;
    return host?.belong?.bale || NO_FRAME;
  }

  // --- counts ---

  static staticsSticks(frame: PartData): number {
    return childrenOf(frame, STICK).length;
  }

  static staticsSticksByType(frame: PartData, number: string): number {
    return childrenOf(frame, STICK).filter((stick) => stick.number === number).length;
  }

  static staticsNumLeafs(frame: PartData): number {
    return leafsOf(frame).length;
  }

  static staticsNumLeafActives(frame: PartData): number {
    return leafsOf(frame).filter((leaf) => leaf.type === LeafType.ACTIVE).length;
  }

  /** @param all also fixed leaves whose glass the user has cancelled */
  static staticsNumLeafBrights(frame: PartData, all = true): number {
    const fixed = leafsOf(frame).filter((leaf) => !opensLeaf(leaf));
    if (all) return fixed.length;
    return fixed.filter((leaf) => keptFill(PartUtil.retrieveFanGlassInFans(fansOf(leaf)))?.code === GLASS).length;
  }

  /** Of a frame: fixed leaves, and by default the fixed sashes in its opening ones. */
  static staticsNumFanBrights(part: PartData, withActive = true): number {
    if (part.code !== FRAME) return fansOf(part).filter(fixedFan).length;
    const inActive = withActive ? fansOf(part, opensLeaf).filter(fixedFan).length : 0;
    return StaticsUtil.staticsNumLeafBrights(part) + inActive;
  }

  static staticsNumFanActives(part: PartData): number {
    if (part.code !== FRAME && part.code !== LEAF) return 0;
    return fansOf(part, opensLeaf).filter((fan) => !fixedFan(fan)).length;
  }

  /** Layers of glass in fixed sashes; by default also in opening leaves. */
  static staticsNumFanBrightGlasses(frame: PartData, withActive = true): number {
    return fansOf(frame, (leaf) => withActive || !opensLeaf(leaf))
      .filter(fixedFan)
      .flatMap((fan) => childrenOf(fan, GLASS))
      .reduce((sum, glass) => sum + (glass.numLayers || 0), 0);
  }

  /** @param all also sashes whose fill the user has cancelled */
  static staticsNumFanGlasses(part: PartData, all = true): number {
    const fans = fansOf(part).filter((fan) => fan.type === FanType.GLASS);
    if (all) return fans.length;
    return fans.map(keptFill).filter((fill) => fill && (part.code !== FRAME || fill.code === GLASS)).length;
  }

  /** @param all also sashes whose screen the user has cancelled */
  static staticsNumFanYarns(part: PartData, all = true): number {
    const fans = fansOf(part, opensLeaf).filter((fan) => fan.type === FanType.YARN);
    return all ? fans.length : fans.filter((fan) => keptFill(fan)?.code === YARN).length;
  }

  static staticsNumFanGauzes(part: PartData): number {
    return fansOf(part, opensLeaf).filter((fan) => fan.type === FanType.GAUZE).length;
  }

  /** A summary of the plan's frames as JSON text. */
  static createDemoData(plan: ProjectData): string {
    const frames = plan.frames.map((frame: PartFrameData) => ({
      baleNumber: frame.bale,
      numFrames: 1,
      numLeafBrights: StaticsUtil.staticsNumLeafBrights(frame),
      numLeafActives: StaticsUtil.staticsNumLeafActives(frame),
      numFanYarns: StaticsUtil.staticsNumFanYarns(frame),
      numFanBrightsWithActive: StaticsUtil.staticsNumFanBrights(frame),
      numFanBrightsWithoutActive: StaticsUtil.staticsNumFanBrights(frame, false),
      numFanBrightGlassesWithActive: StaticsUtil.staticsNumFanBrightGlasses(frame),
      numFanBrightGlassesWithoutActive: StaticsUtil.staticsNumFanBrightGlasses(frame, false),
    }));
    return JSON.stringify({ holeNumber: plan.number, frames }, null, 2);
  }
}
