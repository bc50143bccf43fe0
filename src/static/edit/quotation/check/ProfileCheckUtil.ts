import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { BaseLabel } from '@edit/codes/BaseLabel';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';

type BaselineBar = PartSectionData & { baseline: number; baselabel: string };

/** Base lines whose place depends on the profile. */
const MOVING: readonly string[] = [BaseLabel.XCR, BaseLabel.XFC, BaseLabel.XJG, BaseLabel.XFJ];

/** Gives the bars of a plan the profiles that the catalog wants, and their lines the places that follow. */
export class ProfileCheckUtil extends NoInstance {
  /**
   * The bars whose profile doesn't exist, accessories after main bars.
   * @param judge chooses a profile by the conditions of the bar's design, and answers its id
   */
  static update(plan: ProjectData, judge: (bar: PartSectionData) => string): PartSectionData[] {
    const bars = [...plan.partsOf(PartUtil.SECTIONS)].sort((a, b) => a.priority - b.priority);
    return bars.filter((bar) => !ProfileCheckUtil.validatePartProfile(bar, judge));
  }

  static validatePartProfile(bar: PartSectionData, judge: (bar: PartSectionData) => string): boolean {
    if (bar.profileDiy && bar.profile) return true;
    if (bar.temSection) bar.profileID = bar.temSection.defaultID;
    const id = bar.enableExpression ? judge(bar) : bar.profileID;
    const { profile } = bar;
    bar.hasProfile = profile !== null || id === '' || id === '0';
    if (Logger.debug) Logger.log(`${bar}，${profile ? `型材：${profile}` : '没有型材！'}`);
    return bar.hasProfile;
  }

  /** Whether any bar lies elsewhere now. */
  static updateBaselines(plan: ProjectData): boolean {
    const bars = plan.partsOf(PartUtil.SECTIONS).filter((bar): bar is BaselineBar => {
      return bar.discriminator.includes('IBaseline') && MOVING.includes((bar as BaselineBar).baselabel);
    });
    let hasMoved = false;
    for (const bar of bars) {
      const { profile, land } = bar;
      if (!profile || !land) continue;
      const start = ProfileUtil.retrieveOffset(profile, BaseLabel.XQS);
      const baseline = (ProfileUtil.retrieveOffset(profile, bar.baselabel) - start) / land;
      hasMoved ||= baseline !== bar.baseline;
      bar.baseline = baseline;
    }
    return hasMoved;
  }
}
