import { PocketType } from '@edit/codes/PocketType';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { CommaListUtil } from '@edit/framework/utils/CommaListUtil';
import { MathUtil } from '@edit/geometry/MathUtil';

const OPTIONS = ['bordureTypeOption', 'bordureProfileOption', 'gussetProfileOption'] as const;

/** The casing around the opening in the wall. */
export class CasingUtil extends NoInstance {
  /** That of the main frame, unless the plan is a partial one without it. */
  static retrieve(plan: ProjectData | null): BordureData | null {
    const frame = plan?.mainFrame ?? null;
    return PartUtil.inHost(frame) ? (frame?.bordure ?? null) : null;
  }

  /** Takes over the size of the hole in the wall. */
  static fit(plan: ProjectData): void {
    const casing = CasingUtil.retrieve(plan);
    if (!casing) return;
    const { height: holeHeight, width: holeWidth } = ProjectUtil.openingOf(plan);
    assign(casing, { holeWidth, holeHeight, holeThickness: plan.holeThickness });
  }

  /** Takes over the new thickness of the wall, and with it what the boards leave of the wall. */
  static followWall(plan: ProjectData): void {
    const casing = CasingUtil.retrieve(plan);
    CasingUtil.fit(plan);
    if (casing && CasingUtil.setDepth(casing, PocketRulerData.TYPE_WALL, plan.holeThickness))
      CasingUtil.countPlates(casing);
  }

  /** Brings the casing in line with the main frame and its order options. */
  static update(plan: ProjectData): void {
    CasingUtil.fit(plan);
    const { mainFrame } = plan;
    // A partial plan without the main frame has no casing, but keeps it for a copy of the whole.
    plan.hasPocket = plan.bordureable && PartUtil.inHost(mainFrame);
    if (!plan.hasPocket || !mainFrame || mainFrame.bordure?.bordureTypeOption) return;
    const casing = (mainFrame.bordure = OrderOptionUtil.createBordure(mainFrame, mainFrame.bordure));
    if (casing && CasingUtil.isWrapped(casing)) CasingUtil.takeMaterials(casing);
    CasingUtil.fit(plan);
  }

  /**
   * Hands the casing to the frame that is the main one now. That frame's order options answer for the casing from then
   * on, as they do when the plan is opened again: both frames swap their answers, as far as their options offer them.
   */
  static hand(from: PartFrameData, to: PartFrameData): void {
    const casing = from.bordure;
    from.bordure = null;
    to.bordure = casing;
    if (!casing) return;
    for (const key of OPTIONS) {
      const old = casing[key];
      const own = old && OrderOptionUtil.retrieveOptionVariableData(old.variable, to);
      if (!own) continue;
      const [answer, other] = [old.value, own.value];
      if (own.options?.includes(answer)) own.value = answer;
      if (old.options?.includes(other)) old.value = other;
      casing[key] = own;
    }
  }

  /** What the catalog says of the chosen boards and plates. */
  static takeMaterials(casing: BordureData): void {
    const { bordureProfileOption: boards, gussetProfileOption: plates } = casing;
    const read = (list: unknown, option: typeof plates): string =>
      CommaListUtil.getString(String(list ?? ''), option?.options?.indexOf(option.value) ?? -1) ?? '';
    casing.bordureProfileName = read(boards?.propertyA, boards);
    casing.gussetHeight = Number(read(plates?.propertyB, plates)) || 0;
    casing.gussetLap = Number(read(plates?.propertyC, plates)) || 0;
  }

  // --- depths across the wall ---

  /** Whether there is a casing, and not just the question. */
  static isWrapped(casing: BordureData | null): boolean {
    return kindOf(casing) in KINDS;
  }

  /** What stands on the two faces of the wall, outdoors on top. */
  static boardsOf(type: string): Kind {
    return KINDS[type] ?? {};
  }

  static copy(casing: BordureData): BordureData {
    const { bordureProfileOption, bordureTypeOption, gussetProfileOption } = casing;
    return assign(casing.clone(), { bordureProfileOption, bordureTypeOption, gussetProfileOption });
  }

  /**
   * Sets one depth; cover plates fill what the boards and the frame leave of the wall, or the frame what the plates leave.
   * @param depth a type of `PocketRulerData`
   * @returns whether the casing has such a depth
   */
  static setDepth(casing: BordureData, depth: number, value: number): boolean {
    const kind = KINDS[kindOf(casing)];
    if (!kind) return false;
    const { bordureProfileOption: material } = casing;
    const place = material?.options?.indexOf(material.value) ?? -1;
    const boardOf = (board: Board | undefined): number =>
      board && material && place >= 0 ? CommaListUtil.getNumber(String(material[DEPTHS[board]]), place) : 0;
    const [top, bottom] = [boardOf(kind.top), boardOf(kind.bottom)];
    casing.bordureOccupyTop = top;
    casing.bordureOccupyBottom = bottom;
    const plated = [kind.top, kind.bottom].filter((board) => board === 'plated').length;
    if (depth === PocketRulerData.TYPE_PLATE && plated) {
      casing.frameOccupy = casing.holeThickness - plated * value - top - bottom;
      setPlates(casing, kind, value);
    } else if (depth === PocketRulerData.TYPE_WALL || depth === PocketRulerData.TYPE_FRAME) {
      casing[depth === PocketRulerData.TYPE_WALL ? 'holeThickness' : 'frameOccupy'] = value;
      const room = Math.max(casing.holeThickness - casing.frameOccupy - top - bottom, 0);
      setPlates(casing, kind, plated === 2 ? Math.floor(room / 2) : room);
    } else return false;
    return true;
  }

  /** How many cover plates the casing takes, and what the last one is cut to. */
  static countPlates(casing: BordureData): void {
    const { gussetHeight, gussetLap, gussetOccupyBottom, gussetOccupyTop } = casing;
    const values = [kindOf(casing), gussetHeight, gussetOccupyTop, gussetOccupyBottom, gussetLap] as const;
    casing.gussetNum = OrderOptionUtil.getGussetNum(...values);
    casing.gussetRemainder = MathUtil.float(OrderOptionUtil.getGussetRemainder(...values), 2);
  }
}

/** A board on one face of the wall: with cover plates behind it or without. */
type Board = 'plated' | 'bare';
/** Outdoors is on top. */
export interface Kind {
  readonly top?: Board;
  readonly bottom?: Board;
}

/** Where the material says how deep it is. */
const DEPTHS = { plated: 'propertyB', bare: 'propertyE' } as const;

const KINDS: Readonly<Record<string, Kind>> = {
  [PocketType.POCKET_DOUBLE_CENTER]: { top: 'plated', bottom: 'plated' },
  [PocketType.POCKET_DOUBLE_CENTER_NOPLATE]: { top: 'bare', bottom: 'bare' },
  [PocketType.POCKET_DOUBLE_INSIDE]: { top: 'plated', bottom: 'bare' },
  [PocketType.POCKET_DOUBLE_OUTSIDE]: { top: 'bare', bottom: 'plated' },
  [PocketType.POCKET_HALF_INSIDE]: { top: 'plated' },
  [PocketType.POCKET_HALF_OUTSIDE]: { bottom: 'plated' },
  [PocketType.POCKET_INSIDE]: { bottom: 'bare' },
  [PocketType.POCKET_OUTSIDE]: { top: 'bare' },
};

const kindOf = (casing: BordureData | null): string => String(casing?.bordureTypeOption?.value ?? '');

function setPlates(casing: BordureData, { bottom, top }: Kind, depth: number): void {
  if (top === 'plated') casing.gussetOccupyTop = depth;
  if (bottom === 'plated') casing.gussetOccupyBottom = depth;
}
