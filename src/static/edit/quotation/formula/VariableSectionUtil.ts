import { SectionLayoutUtil } from '@edit/calculation/layout/SectionLayoutUtil';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { wrap } = VariableUtil;
const { isArc } = ShapeSectionUtil;

/** The hardware or mullion that a bar's machining is about; none in any other formula. */
const related = (): PartSectionData | PartMetalFanData | null =>
  VariableUtil.curr2 as PartSectionData | PartMetalFanData | null;
const profileAt = (lap: LapData | null) => (lap && isPart(lap.part, PartUtil.SECTIONS) ? lap.part.profile : null);
const discernOf = (part: PartSectionData | PartMetalFanData | null): string =>
  (part?.profile as { discern?: string } | null | undefined)?.discern ?? '';

/**
 * Variables of profile bars. Each operation is named like its variable; lengths in mm. The A end is the start of the
 * bar, the B end its end.
 */
export class VariableSectionUtil extends NoInstance {
  static xcbh({ profile }: PartSectionData): string {
    return wrap(profile?.number);
  }

  static xcwth({ profile }: PartSectionData): number {
    return profile?.width ?? 0;
  }

  static xchigh({ profile }: PartSectionData): number {
    return profile?.height ?? 0;
  }

  static xclen({ profile, layout }: PartSectionData): number {
    if (!profile) return 0;
    return float(layout.line && isArc(layout.line) ? layout.arcLength : layout.length, 4);
  }

  /** 2 where an arched elevation bends the bar, else the code of its edge. */
  static sarc({ edge, frame }: PartSectionData): number {
    if (!edge) return 0;
    if (frame?.arcInfo) return edge.direction === 'vertical' ? 0 : 2;
    return edge.code;
  }

  // --- ends ---

  static iska({ lapA }: PartSectionData): boolean {
    return !profileAt(lapA);
  }

  static iskb({ lapB }: PartSectionData): boolean {
    return !profileAt(lapB);
  }

  static xcanum({ lapA }: PartSectionData): string {
    return wrap(profileAt(lapA)?.number);
  }

  static xcbnum({ lapB }: PartSectionData): string {
    return wrap(profileAt(lapB)?.number);
  }

  static xcaqj({ lapA }: PartSectionData): string {
    return wrap(LapUtil.calculateCutAngle(lapA, -90, true, 'Z', 'F'));
  }

  static xcbqj({ lapB }: PartSectionData): string {
    return wrap(LapUtil.calculateCutAngle(lapB, 90, true, 'Z', 'F'));
  }

  // --- machining ---

  static wjkm(): string {
    return wrap(discernOf(related()));
  }

  static xsbm(bar: PartSectionData): string {
    return wrap((discernOf(bar) || '0') + (discernOf(related()) || '0'));
  }

  /** Read as a part of the formula: machine codes are put together from pieces. */
  static djclbm(): string {
    return discernOf(related()) || '00';
  }

  static wjx(): number {
    return related()?.layout.offsetBottom ?? 0;
  }

  static wjxd(): number {
    return related()?.layout.offsetFanBottom ?? 0;
  }

  /** From the start of the bar, at the side where the mullion meets it, to the mullion's centre line. */
  static djclx(bar: PartSectionData): number {
    const mullion = related() as PartSectionData;
    const sides = SectionLayoutUtil.calculateSides(bar)!;
    const reverse = SapwoodUtil.retrieveReverse(mullion.sapwood, bar);
    const [near, far] = reverse === -1 ? [sides.end, sides.start] : [sides.start, sides.end];
    const side = SectionLayoutUtil.spanBoth(near, near, far);
    const centre = ShapeUtil.getGeomSection(mullion, BaseLabel.XZJ, reverse)!;
    const meeting = ShapeUtil.intersect(side, centre, mullion.lapA?.part === bar ? side.__start : side.__end)!;
    return Point2DUtil.distance(side.__start, isArc(side) ? meeting : Line2DUtil.projectPoint(side, meeting));
  }
}
