/*
 * Makes the lines of glasses and screens, either from the drawn outline or from the sizes that a
 * formula gives. A fill passes the checks, gets a size and the keys common to its lines, and is
 * then written once per pane, and for glass once per layer. Sashes divided by a rail are skipped
 * by addGlass and addYarn; their pieces go through the two Sub methods. The writer decides how
 * windows of the plan multiply the lines, and glassModuleCount runs on from one glass to the next.
 */
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import { LeafType } from '@edit/codes/LeafType';
import { ProfileType } from '@edit/codes/ProfileType';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableUtil } from '../formula/VariableUtil';
import { BudgetItemOriginate } from './BudgetItemOriginate';
import { type BudgetWriter, hostOf, measuresOf, type PaneSize, profileOf, sashOf } from './BudgetWriter';
import type { FillProcessData } from './FillProcessData';

/** What a formula says about the panes of a fill. */
export interface FormulaSize extends PaneSize {
  /** How many panes. */
  readonly count: number;
  /**
   * Copied to the lines made from this formula; lines from the drawing get an empty memo.
   */
  readonly memo: string;
}

/** The lines of panes: each layer of a glass, each screen, and what is done to a glass. */
export class FillLines {
  /** Numbers the panes that formulas ask for. */
  glassModuleCount = 1;

  constructor(private readonly writer: BudgetWriter) {}

  /** @param formula gives size and number in place of the drawing */
  addGlass(glass: PartGlassData, formula: FormulaSize | null = null): void {
    const { fan, glass: scheme, layers, technics } = glass;
    // The order matters: counts has ruled out a missing fan before fan!.rail is read.
    if (!this.counts(glass) || !glass.layout.visible || !scheme || !glass.profile || fan!.rail) return;
    if (SectionUtil.breaked(glass)) return;
    const size = this.sizeOf(glass, formula);
    if (!size) return;
    // With a formula, glass "H3" becomes "H3_A2" when the counter stands at 2. The part before "_"
    // stays the module number that lines are sorted by.
    const bale = formula ? `${glass.bale}_A${this.glassModuleCount}` : glass.bale;
    const common = {
      ...this.commonOf(glass, formula, size, bale),
      ...schemeOf(scheme, GlassUtil.createGlassLabel(glass)),
    };
    // Asked for only after the checks above, so a glass that gets no lines adds no drawing.
    const process = ReferLogics.instance.fillProcess.addProcess(glass);
    // isIrregular is left out when there is neither a drawing nor a hole, and the line then keeps
    // its default of 0.
    const own = {
      technicsID: technics?.id ?? '',
      technicsLabel: technics?.label ?? '',
      technicsNumber: technics?.number ?? '',
      ...((process || glass.holeInfo.length) && { isIrregular: 1 }),
    };
    const line = { ...common, ...this.kindOf(glass), ...own };
    this.addPanes(formula?.count ?? 1, layers ?? [], scheme.numLayers, line, process);
    // One line for the whole glass, however many panes or layers it has. technicsOf comes last so
    // that its visible: false replaces the true from commonOf.
    if (technics) this.writer.createFill({ ...common, ...technicsOf(technics) });
    // Moves on once per glass written, not per pane, and also when the size came from the drawing.
    this.glassModuleCount++;
  }

  /** One piece of a glass that rails divide. */
  addFormulaGlassSub(glass: PartGlassData, rail: FillRail, formula: FormulaSize): void {
    // Scheme, layers and technics come from the rail; bale, host and holes from the glass it
    // divides. So each piece can be made of a different glass.
    const { glass: scheme, layers, technics } = rail;
    if (!this.counts(glass) || !glass.layout.visible || !scheme) return;
    // A, B, C ... from the foot of the sash
    const bale = `${glass.bale}_${String.fromCharCode('A'.charCodeAt(0) + rail.index - 1)}${this.glassModuleCount}`;
    // Rail index 2 gives code 65 + 2 - 1 = 66, "B", so glass "H3" with the counter at 4 was named
    // "H3_B4" above.
    const size = { width: MathUtil.float(formula.width, 1), height: MathUtil.float(formula.height, 1) };
    // isRect stands last, as commonOf judges the outline of the whole glass and not of this piece.
    const common = {
      ...this.commonOf(glass, formula, size, bale),
      ...schemeOf(scheme, GlassUtil.createGlassLabel(rail)),
      isRect: true,
    };
    const irregular = glass.holeInfo.length ? { isIrregular: 1 } : {};
    this.addPanes(formula.count, layers ?? [], rail.numLayers, { ...common, ...this.kindOf(glass), ...irregular });
    if (technics) this.writer.createFill({ ...common, ...technicsOf(technics), ...sashOf(glass.fan) });
    this.glassModuleCount++;
  }

  /**
   * Unlike a glass, a screen keeps its plain bale even with a formula, and the glass counter isn't
   * touched.
   */
  addYarn(yarn: PartYarnData, formula: FormulaSize | null = null): void {
    const { profile } = yarn;
    if (!this.counts(yarn) || !profile || yarn.fan!.rail) return;
    const size = this.sizeOf(yarn, formula);
    if (size)
      this.addScreens(yarn, formula, size, yarn.bale, {
        fanDesc: profile.label,
        ...profileOf(profile),
        profileNumber: profile.number,
      });
  }

  addFormulaYarnSub(yarn: PartYarnData, rail: FillRail, formula: FormulaSize): void {
    const { profile } = rail;
    if (!this.counts(yarn) || !yarn.profile || !profile) return;
    const size = { width: MathUtil.float(formula.width, 1), height: MathUtil.float(formula.height, 1) };
    const own = { fanDesc: profile.number, ...profileOf(profile), profileNumber: profile.number, isRect: true };
    // The second piece of screen "H3" is named "H3_2".
    this.addScreens(yarn, formula, size, `${yarn.bale}_${rail.index}`, own);
  }

  private addPanes(
    count: number,
    layers: readonly LayerData[],
    numLayers: number,
    common: JsonMap,
    process: FillProcessData | null = null,
  ): void {
    // A count of 2 and two usable layers give 4 calls. If the writer splits a plan of 3 windows,
    // that makes 12 lines.
    for (let pane = 0; pane < count; pane++)
      for (const { deleted, index: layerIndex, profile } of layers) {
        // A skipped layer leaves a gap: without layer 2 the others keep the indexes 1 and 3, and
        // numLayers stays as given.
        if (!profile || deleted) continue;
        const own = { ...profileOf(profile), profileNumber: profile.number };
        this.writer.createFill({ ...common, type: ProfileType.FILL_GLASS, numLayers, layerIndex, ...own }, process);
      }
  }

  private addScreens(
    yarn: PartYarnData,
    formula: FormulaSize | null,
    size: PaneSize,
    bale: string,
    own: JsonMap,
  ): void {
    const common = { ...this.commonOf(yarn, formula, size, bale), ...sashOf(yarn.fan), ...own };
    for (let pane = 0; pane < (formula?.count ?? 1); pane++)
      this.writer.createFill({ ...common, type: ProfileType.FILL_YARN, fillBaleType: '纱网' });
  }

  private counts(fill: PartFillData): boolean {
    // The test for a fan is what allows the fan! in addGlass and addYarn.
    return fill.visible && fill.fan !== null && PartUtil.inHost(fill);
  }

  private commonOf(fill: PartFillData, formula: FormulaSize | null, size: PaneSize, bale: string): JsonMap {
    const { FORMULA, SYSTEM } = BudgetItemOriginate;
    // A cancelled fill keeps its lines, with a count of 0. The keys are defaults that callers
    // override by spreading their own after them.
    return {
      deleted: false,
      visible: true,
      originate: formula ? FORMULA : SYSTEM,
      bale,
      ...hostOf(fill),
      ...measuresOf(size),
      memo: formula?.memo ?? '',
      isRect: fill.area ? AreaUtil.isRectangle(fill.area) : false,
      partID: fill.id,
      count: fill.cancle ? 0 : this.writer.count,
    };
  }

  private kindOf(glass: PartGlassData): JsonMap {
    // A glass without a leaf, or in a leaf of type BRIGHT, is labelled as fixed.
    const opens = glass.leaf !== null && glass.leaf.type !== LeafType.BRIGHT;
    return { fillBaleType: opens ? '扇玻' : '固玻', ...sashOf(glass.fan) };
  }

  /** None for a pane without a size. */
  private sizeOf(fill: PartFillData, formula: FormulaSize | null): PaneSize | null {
    // A formula replaces the measuring altogether, so the offsets of the template aren't evaluated
    // then.
    const { height, width } = formula ?? this.measure(fill);
    const size = { width: MathUtil.float(width, 1), height: MathUtil.float(height, 1) };
    // Tested after rounding, so a width of 0.04 counts as 0 and gives no pane. NaN fails the test
    // as well.
    return size.width > 0 && size.height > 0 ? size : null;
  }

  /** The box round the calculated outline, with what the template adds to it. */
  private measure(fill: PartFillData): PaneSize {
    const points = fill.layout.points ?? [];
    const extent = (values: readonly number[], offset: string): number => {
      // Without points the extent is 0, because Math.max of nothing would be -Infinity. Points
      // with x from 10 to 910 give 900, and an offset of -4 makes it 896.
      const length = values.length ? Math.max(...values) - Math.min(...values) : 0;
      return length + (offset ? VariableUtil.modnum(this.writer.read(offset, fill, '偏移量').data) : 0);
    };
    return {
      width: extent(
        points.map(({ x }) => x),
        fill.offsetW,
      ),
      height: extent(
        points.map(({ y }) => y),
        fill.offsetH,
      ),
    };
  }
}

/**
 * Asks only for these three fields, so the scheme of a glass and that of a rail both fit.
 */
const schemeOf = ({ id, label, number }: { id: string; label: string; number: string }, fanDesc: string): JsonMap => ({
  schemeID: id,
  schemeLabel: label,
  schemeNumber: number,
  fanDesc,
});

/** What is done to the glass stands in the list, but isn't shown there. */
const technicsOf = (technics: TechnicsData): JsonMap => ({
  visible: false,
  type: ProfileType.FILL_TECHNICS,
  profileID: technics.id,
  profileNumber: technics.number,
  profileName: technics.label,
  profileTypeID: technics.type,
  profileTypeName: technics.typeName,
});
