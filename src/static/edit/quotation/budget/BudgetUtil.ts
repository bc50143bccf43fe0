/*
 * Puts the lists of the budget into the order in which they are read. Each public sort only names
 * its keys, from the most to the least important, and the shared sort function at the end compares
 * them. getOrder gives bars the rank that is stored in their lines as order, which sortSections
 * reads later.
 */
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { BudgetAccessLenData } from './BudgetAccessLenData';
import type { BudgetAccessNumData } from './BudgetAccessNumData';
import type { BudgetFillData } from './BudgetFillData';
import type { BudgetItemData } from './BudgetItemData';

/**
 * A bar and its ACCESS variant share a rank, so they stay together within a frame.
 */
const ORDERS: Readonly<Record<string, number>> = {
  [PartCode.SECTION_FRAME]: 1,
  [PartCode.SECTION_FRAME_ACCESS]: 1,
  [PartCode.SECTION_STICK]: 2,
  [PartCode.SECTION_STICK_ACCESS]: 2,
  [PartCode.SECTION_BATTEN]: 3,
  [PartCode.SECTION_FAN]: 3,
  [PartCode.SECTION_FAN_ACCESS]: 3,
  [PartCode.SECTION_STICK_FAN]: 3,
  [PartCode.SECTION_STICK_FAN_ACCESS]: 3,
  [PartCode.SECTION_STICK_FAN_BATTEN]: 3,
  [PartCode.SECTION_TRANSFER]: 4,
  [PartCode.SECTION_TRANSFER_ACCESS]: 4,
  [PartCode.SECTION_CORNER]: 5,
  [PartCode.SECTION_CORNER_ACCESS]: 5,
};

/** Sorts lists of materials: what comes from the drawing first, then frame by frame. */
export class BudgetUtil extends NoInstance {
  /** Place of a kind of bar in the cut list. */
  static getOrder({ code }: PartData): number {
    // A code without a rank gets 0 and so comes before the ranked bars of its frame.
    return ORDERS[code] ?? 0;
  }

  static sortSections(lines: BudgetAccessLenData[]): void {
    sort(lines, 'originate', 'belongLabel', 'belongIndex', 'order', 'baleLabel', 'baleIndex', 'position');
  }

  static sortAccessLens(lines: BudgetAccessLenData[]): void {
    BudgetUtil.sortSections(lines);
  }

  static sortAccessNums(lines: BudgetAccessNumData[]): void {
    sort(lines, 'originate', 'belongLabel', 'belongIndex', 'baleLabel', 'baleIndex', 'position');
  }

  static sortFills(lines: BudgetFillData[]): void {
    // Here type leads, even before originate, so glass, screens and technics form separate blocks.
    sort(lines, ...(['type', 'originate', 'belongLabel', 'belongIndex'] as const), ...LAYERS);
  }
}

const LAYERS = ['baleLabel', 'baleIndex', 'baleSub', 'layerIndex'] as const;

/** In place; lines that are equal in every key keep their order, and a missing key comes first. */
function sort<T extends BudgetItemData>(lines: T[], ...keys: (keyof T)[]): void {
  // Keys are read once per line, before sorting, as some are getters that split a text.
  const known = new Map(lines.map((line) => [line, keys.map((key) => (line[key] ?? '') as number | string)]));
  lines.sort((a, b) => {
    const [left, right] = [known.get(a)!, known.get(b)!];
    // The first key that differs decides. H2 comes before H10, since baleIndex compares 2 with 10
    // as numbers.
    const place = left.findIndex((value, i) => value !== right[i]);
    return place < 0 ? 0 : left[place]! < right[place]! ? -1 : 1;
  });
}
