import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import type { BaselineBar } from './SectionBaselineChangeCommand';

/** A bar that knows by name which line of its profile lies on the edge. */
export type LabelledBar = BaselineBar & { baselabel: string };

/** Places of lines that are the same for every profile, and of the others for bars without one. */
const FIXED: Readonly<Record<string, number>> = { [BaseLabel.XQS]: 0, [BaseLabel.XZJ]: 0.5, [BaseLabel.XZZ]: 1 };
const OTHERWISE: Readonly<Record<string, number>> = {
  [BaseLabel.XFJ]: 0,
  [BaseLabel.XFC]: 0,
  [BaseLabel.XCR]: 1,
  [BaseLabel.XJG]: 1,
};

/** Chooses which line of a bar's profile lies on its edge. Mullions in one line across the plan go along. */
export class SectionBaselabelChangeCommand extends DWCommand {
  /**
   * @param baselabelNew a `BaseLabel`
   * @param rulerMode changes this bar alone, for a command that changes all bars along a ruler
   */
  constructor(
    readonly part: LabelledBar,
    readonly baselabelNew: string,
    readonly rulerMode = false,
  ) {
    super();
  }

  override processExecute(): void {
    const { baselabelNew: baselabel, config, part, rulerMode } = this;
    const baseline = placeOf(part, baselabel);
    const bars = !rulerMode && config.setHV && isPart(part, PartCode.SECTION_STICK) ? this.findInLine(part) : [part];
    for (const bar of bars) assign(bar, { baselabel, baseline });
    if (!rulerMode) this.logics.project.updateDesign();
  }

  private findInLine(part: PartSectionStickData): readonly LabelledBar[] {
    const { direction, p1 } = part.edge ?? {};
    const axis = direction === 'horizontal' ? 'y' : 'x';
    if (!p1 || direction === 'oblique') return [part];
    return this.plan!.partsOf(PartCode.SECTION_STICK).filter(
      ({ edge }) => edge?.direction === direction && edge?.p1?.[axis] === p1[axis],
    );
  }
}

/** As a share of the profile's width between its outer lines; a label that isn't known leaves the bar where it is. */
function placeOf({ baseline, land, profile }: LabelledBar, label: string): number {
  if (label in FIXED) return FIXED[label]!;
  if (!(label in OTHERWISE)) return baseline;
  if (!profile || !land) return OTHERWISE[label]!;
  return (ProfileUtil.retrieveOffset(profile, label) - ProfileUtil.retrieveOffset(profile, BaseLabel.XQS)) / land;
}
