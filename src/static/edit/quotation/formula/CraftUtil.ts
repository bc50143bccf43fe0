import type { CraftData } from '@edit/catalog/templates/bars/CraftData';
import { CraftCompany } from '@edit/codes/CraftCompany';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { MetalOrient } from '@edit/codes/MetalOrient';
import type { PartSectionFanData } from '@edit/document/leaves/PartSectionFanData';
import type { FormulaResult } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { sideOf } from '@edit/document/profiles/sideOf';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Code, Value } from './FormulaTreeUtil';
import { VariableUtil, type FormulaParts } from './VariableUtil';

type Injected = Readonly<Record<string, string | number>>;

/** Kinds of machining. */
const HARDWARE_HOLES = 1;
const JOINT_HOLES = 2;
const HOLES = 3;
const TENON = 4;
const JOINT_SLOTS = 5;
const SLOTS = 6;

/** The face that a joining bar meets. */
const JOINT_FACE = '"B"';

/** Works out what the saw and drilling centre does to a bar, from the formulas of its template. */
export class CraftUtil extends NoInstance {
  static readonly CATEGORY: Readonly<Record<number, number>> = {
    [HARDWARE_HOLES]: 1,
    [JOINT_HOLES]: 1,
    [HOLES]: 1,
    [TENON]: 2,
    [JOINT_SLOTS]: 3,
  };

  /** Machining faces by the side that hardware is fitted on, as texts for formulas. */
  static readonly MACHING_SURFACE: Readonly<Record<number, string>> = {
    [MetalOrient.IN]: '"A"',
    [MetalOrient.OUT]: JOINT_FACE,
    [MetalOrient.SIDE]: '"C"',
    3: '"D"',
  };

  /** Writes the machining of a bar into its line of the cut list. There is one format so far. */
  static exportInfo(bar: PartSectionData, line: JsonMap, _company: string = CraftCompany.MAIN_CNC): void {
    CraftUtil.exportCNC(bar, line);
  }

  static exportCNC(bar: PartSectionData, line: JsonMap): void {
    const drills: JsonMap[] = [];
    const chalks: JsonMap[] = [];
    for (const craft of bar.temSection?.crafts ?? []) {
      const { type } = craft;
      if (type === TENON && !line.isTenon) {
        line.isTenon = true;
        line.tenon = tenonOf(craft, bar);
      }
      const entries = entriesOf(craft, bar, line);
      (type === SLOTS || type === JOINT_SLOTS ? chalks : drills).push(...entries);
    }
    if (drills.length) line.isDrill = true;
    if (chalks.length) line.isChalk = true;
    line.drills = drills;
    line.chalks = chalks;
  }

  /**
   * A text stands for itself, one behind "exp:" is computed for a part, or for one compared with others.
   * @param injected values that only the caller knows
   */
  static value(formula: string, parts: FormulaParts, injected: Injected = {}): FormulaResult {
    if (!formula.startsWith('exp:')) return { code: 200, data: formula };
    const given = Object.entries(injected).map(([name, value]): [string, Value | Code] => [
      name,
      typeof value === 'string' ? { code: value.replaceAll('"', "'") } : value,
    ]);
    const result = VariableUtil.value(formula.slice(4), parts, OpenPlan.data, 2, true, Object.fromEntries(given));
    if (result.code === 400) warn([parts].flat()[0] ?? null, result.error);
    return result;
  }
}

/** Tells the user what can't be computed: the machine gets 0 for it. */
function warn(bar: PartData | null, error = ''): void {
  ReferLogics.instance.notice.tip(new NoticeData(bar, error, 'warning', `${bar?.host?.bale ?? ''}加工工艺`));
}

function entriesOf(craft: CraftData, bar: PartSectionData, line: JsonMap): JsonMap[] {
  switch (craft.type) {
    case HARDWARE_HOLES:
      return 'bindingMetals' in bar ? hardwareHoles(craft, bar as PartSectionFanData, line) : [];
    case JOINT_HOLES:
    case JOINT_SLOTS:
      return joints(craft, bar);
    case HOLES:
    case SLOTS:
      return [entryOf(craft, bar, bar)];
    default:
      return [];
  }
}

/** @param at the parts that place and code are computed for; the face is that of the bar */
function entryOf(craft: CraftData, bar: PartData, at: FormulaParts, at1: Injected = {}, face: Injected = {}): JsonMap {
  const { name, type, formulaCode, formulaOffsetX, formulaReverse, formulaSurface } = craft;
  const offset = VariableUtil.modnum(CraftUtil.value(formulaOffsetX, at, at1).data, 2);
  return {
    name,
    type,
    formulaCode,
    code: CraftUtil.value(formulaCode, at, at1).data,
    formulaOffsetX,
    offsetX: offset,
    formulaReverse,
    reverse: CraftUtil.value(formulaReverse, at, at1).data,
    formulaSurce: formulaSurface,
    machiningSurface: CraftUtil.value(formulaSurface, bar, face).data,
  };
}

function hardwareHoles(craft: CraftData, bar: PartSectionFanData, line: JsonMap): JsonMap[] {
  const items = bar.bindingMetals.filter(({ profile }) => (profile as { discern?: string } | null)?.discern);
  const angle = bar.edge?.angle ?? 0;
  const metalReverse = angle > 0 && angle <= Math.PI ? 1 : 2;
  const entries = items.map((item) => ({
    ...entryOf(craft, bar, [bar, item], {}, { jgfx: CraftUtil.MACHING_SURFACE[item.orient] ?? "''" }),
    category: CraftUtil.CATEGORY[craft.type],
    metalReverse,
    metalRotation: item.rotation,
  }));
  line.trompilMetalIDs = items.map(({ profile }) => profile!.id).join();
  line.trompilOffsetBottoms = entries.map((entry) => (entry as JsonMap).offsetX).join();
  line.trompilOffsetFanBottoms = items.map(({ layout }) => MathUtil.float(layout.offsetFanBottom, 2)).join();
  return entries;
}

/** Where other bars end square on this one. */
function joints(craft: CraftData, bar: PartSectionData): JsonMap[] {
  return PartUtil.retrieveLappingSections(bar).flatMap((other) => {
    const lap = other.lapA?.part === bar ? other.lapA : other.lapB;
    const { profile, edge, code, layout } = other;
    if (!profile || !edge || lap?.type !== LapTypeStick.DIRECT_T || code.includes('frame')) return [];
    const flip = sideOf(bar.edge!, edge.lineCenter) * layout.meshScaleY === 1 ? 1 : 2;
    const entry = entryOf(craft, bar, [bar, other], { laprev: flip }, { jgfx: JOINT_FACE });
    return [{ ...entry, lapSection: profile.number, lapSectionRotate: flip }];
  });
}

function tenonOf({ formulaCode, formulaReverse, formulaSurface }: CraftData, bar: PartSectionData): JsonMap {
  const ends = [bar.lapA?.part ?? null, bar.lapB?.part ?? null] as const;
  const [reverseA, reverseB] = ends.map((part) => (part?.layout.meshScaleY === -1 ? 2 : 1));
  return {
    formulaCode,
    module: CraftUtil.value(formulaCode, ends).data,
    formulaReverse,
    reverse: CraftUtil.value(formulaReverse, bar).data,
    reverseA,
    reverseB,
    formulaSurce: formulaSurface,
    machiningSurface: CraftUtil.value(formulaSurface, bar).data,
  };
}
