import { BaseLabel } from '@edit/codes/BaseLabel';
import { flag, num, record, text } from '@edit/framework/records/record';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { PartPositionData } from '../parts/PartPositionData';
import { PartUtil } from '../parts/PartUtil';
import { SectionUtil } from '../parts/SectionUtil';
import type { PartStickData } from './PartStickData';

/** The bar of a mullion. */
export class PartSectionStickData extends record(PartPositionData, {
  /** Where the edge lies across the profile: 0 at its start line, 1 at its end line. */
  baseline: num('baseline', 0.5),
  /** The profile line that lies on the edge. */
  baselabel: text('baselabel', BaseLabel.XZJ),
  /** Baseline and label were chosen by hand: nothing adjusts them any more. */
  manualModified: flag('manualModified'),
}) {
  static override readonly interfaces: readonly string[] = ['IBaseline'];

  override get bale(): string {
    return this.parent?.bale ?? '';
  }

  override set bale(value: string) {
    super.bale = value;
  }

  get baselineView(): number {
    return SectionUtil.baselineView(this.baseline);
  }

  override get enableArc(): boolean {
    return true;
  }

  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_STICK;
  }

  get stick(): PartStickData | null {
    return PartUtil.retrieveStickByChild(this);
  }
}
