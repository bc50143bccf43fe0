/*
 * Turns the drawn bars, corner posts and hardware of a plan into raw lines and hands them to the
 * writer. Each public method first rejects parts that don't belong in the list, then collects the
 * keys of a line. Bars and posts share the length calculation and the choice of list, while
 * hardware goes to the writer's counted items, which reach the budget only with its finish().
 */
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import { isDropped } from '@edit/document/hardware/isDropped';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { CraftUtil } from '../formula/CraftUtil';
import { VariableUtil } from '../formula/VariableUtil';
import { barColours } from './barColours';
import { BudgetItemOriginate } from './BudgetItemOriginate';
import { BudgetUtil } from './BudgetUtil';
import { type BudgetWriter, hostOf, metalOf, profileOf, sashOf } from './BudgetWriter';

const { SYSTEM: originate } = BudgetItemOriginate;
/**
 * With this type the profile of the hardware is the item itself; otherwise it is read as a pack
 * with a list of metals.
 */
const SINGLE_ITEM = 1;

/** The lines of what is drawn: bars, corner posts and hardware. Lengths in mm. */
export class DrawnLines {
  constructor(private readonly writer: BudgetWriter) {}

  /** A bar of a frame, mullion or sash. The pieces of a divided one stand for it. */
  addSection(bar: PartSectionData): void {
    const { edge, layout, profile } = bar;
    if (!this.counts(bar) || !layout.visible || SectionUtil.breaked(bar)) return;
    const length = this.lengthOf(bar, layout.isArc ? layout.arcLength : layout.length);
    // Written as a negation so that NaN is rejected too, besides zero and a length that a negative
    // offset has used up.
    if (!(length > 0)) return;
    const line: JsonMap = {
      ...this.barOf(bar, length),
      order: BudgetUtil.getOrder(bar),
      bale: bar.bale,
      memo: '',
      isArc: layout.isArc,
      direction: edge?.direction,
      position: positionOf(bar),
      scaleH: layout.meshScaleX,
      scaleV: layout.meshScaleY,
      profileWidth: profile!.width,
      profileHeight: profile!.height,
      ...sashOf(bar.fan),
    };
    // This has to come before add, which passes on a copy: a key set on the line afterwards would
    // not reach the list.
    CraftUtil.exportInfo(bar, line, DWConfig.instance.store.data?.craftCompany);
    if (layout.isArc) line.arcHeight = layout.arcHeight;
    this.add(bar, line);
  }

  /**
   * The length is the distance of the edge, and a post without one gets no line. The position
   * replaces the first letter of the bale by "Z_", so a bale "C2" gives "Z_2".
   */
  addCorner(bar: PartSectionCornerData): void {
    const { edge } = bar;
    if (!this.counts(bar) || !edge?.distance) return;
    const length = this.lengthOf(bar, edge.distance);
    this.add(bar, {
      ...this.barOf(bar, length),
      bale: bar.bale || bar.host?.bale || '',
      position: `Z_${bar.bale.slice(1)}`,
      trompil: 1,
      millTenon: bar.millTenon,
    });
  }

  /** What the lines of all bars have, also those of corner posts. */
  private barOf(bar: PartSectionData, length: number): JsonMap {
    // Callers must have checked counts(bar) first, since the profile is taken as present. Original
    // and final size start out equal. The count is 1 when the writer splits the plan into windows,
    // otherwise the number of windows.
    const { lapA, lapB } = bar;
    const profile = bar.profile!;
    return {
      deleted: false,
      originate,
      ...hostOf(bar),
      partID: bar.id,
      partName: bar.label,
      partNumber: bar.number,
      unit: 'mm',
      originSize: length,
      finalSize: length,
      lapA: LapUtil.calculateCutAngle(lapA, -90),
      lapB: LapUtil.calculateCutAngle(lapB, 90),
      group: profile.group,
      ...profileOf(profile),
      count: this.writer.count,
    };
  }

  /** A piece of hardware, or all that is in a pack. */
  addMetal(metal: PartMetalFrameData): void {
    // A pack adds each of its items with its own number. An entry whose item is gone gives a
    // notice and is left out, and the others are still added.
    const { profile, type } = metal;
    if (!metal.visible || !profile || !PartUtil.inHost(metal) || isDropped(metal)) return;
    if (type === SINGLE_ITEM) return this.addItem(metal, profile, 1);
    for (const { id, metal: item, num } of (profile as ProfileMetalPackData).metals ?? [])
      if (item) this.addItem(metal, item, num);
      else this.writer.warn(metal, `${profile.label}中ID：${id}的五金已停用，料单中缺少该项！`, '算料');
  }

  private addItem(metal: PartMetalFrameData, item: ProfileMetalData, number: number): void {
    const { bale, layout, offset, offsetGround, orient, position } = metal;
    // The writer adds up equal items of one host, so bale, position and offsets are those of the
    // first piece. For a plan of 3 windows, an item with number 2 adds 6.
    this.writer.addMetalItem(item, number, {
      deleted: false,
      originate,
      partID: metal.id,
      bale,
      ...hostOf(metal),
      ...sashOf(metal.fan),
      ...metalOf(item),
      position,
      orient,
      offset,
      offsetGround,
      offsetFanBottom: isPart(metal, PartCode.METAL_FAN) ? metal.offsetFanBottom : undefined,
      offsetBottomReal: layout.offsetBottom,
      offsetFanBottomReal: layout.offsetFanBottom,
      offsetCenter: layout.offsetCenter,
    });
  }

  private counts(bar: PartSectionData): boolean {
    // The non-null check on the profile is what lengthOf's callers, barOf and add rely on.
    return bar.visible && bar.profile !== null && bar.joinBudget && PartUtil.inHost(bar);
  }

  /** The length with the offset that the template adds. */
  private lengthOf(bar: PartSectionData, length: number): number {
    // An empty formula and "0" skip the evaluation. A formula that fails is reported by the
    // writer's read, under the name given here.
    const { formulaOffset: formula } = bar;
    const isSet = formula !== '' && formula !== '0';
    const offset = isSet ? VariableUtil.modnum(this.writer.read(formula, bar, '偏移量').data) : 0;
    // 1200.0432 with an offset of -3.5 gives 1196.5432, and so 1196.5.
    return MathUtil.float(MathUtil.float(length, 4) + offset, 1);
  }

  private add(bar: PartSectionData, line: JsonMap): void {
    const profile = bar.profile!;
    // The type of the profile, not the kind of the bar, chooses the list. Colours are added only
    // for sections.
    if (profile.type === ProfileType.ACCESS_LEN) this.writer.createAccessLen(line);
    else this.writer.createSection({ ...line, ...barColours(bar, profile) });
  }
}

/**
 * The cast reads a position that the type of the bar doesn't declare. Without one the line gets
 * '', which still serves as the last sort key.
 */
const positionOf = (bar: PartSectionData): string => (bar as { position?: string }).position ?? '';
