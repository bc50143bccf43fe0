import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { childrenOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { StringUtil } from '@edit/framework/utils/StringUtil';
import { joinTo, MullionLapUtil } from './MullionLapUtil';

/** Earlier plans name the catalog's corner, not the series' corner post. */
const BOM_CORNERS_SINCE = '2.11.4.8';
/** Frame corners are mitred, not cut by a mullion. */
const MITRE = '45A';
const SASH_BARS = [PartCode.SECTION_BATTEN, PartCode.SECTION_FAN, PartCode.SECTION_FAN_ACCESS] as const;

/**
 * Brings the open plan in line with how plans are stored today. What the catalog can't answer stays as it is stored: the
 * catalog may be incomplete, the plan is not.
 */
export class ProjectCompatCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.complateCorners();
    this.complateSticks();
    this.compateFanLapErrors();
  }

  complateCorners(): void {
    const { corners = [], version = '0' } = this.plan ?? {};
    const isOld = StringUtil.compare(version, BOM_CORNERS_SINCE) < 0;
    for (const corner of corners) {
      if (isOld) {
        corner.schemeType = SchemeType.BOM_CORNER;
        const scheme = corner.schemeID && SchemeUtil.retrieveBomCornerByCornerID(corner.schemeID);
        if (scheme) corner.scheme = scheme;
      }
      for (const bar of corner.children ?? [])
        if (bar.schemeID !== corner.schemeID) {
          bar.schemeType = corner.schemeType;
          bar.schemeID = corner.schemeID;
        }
    }
  }

  /** Gives frames of a single colour that colour on both faces. The update doesn't do this by itself. */
  complateColors(): void {
    for (const { colors, multiColor } of this.plan?.frames ?? [])
      if (!multiColor && colors.bID !== colors.aID) colors.bID = colors.aID;
  }

  complateSticks(): void {
    const sticks = this.plan?.partsOf(PartCode.STICK) ?? [];
    for (const stick of sticks) for (const bar of childrenOf(stick, PartUtil.SECTIONS)) this.compateSwitchProduct(bar);
    MullionLapUtil.cutAgain(sticks, MITRE);
  }

  private compateSwitchProduct(section: PartSectionData): void {
    const { lapA, lapB } = section;
    const template = section.template as TemplateSectionData | null;
    for (const lap of [lapA, lapB]) {
      // The type of a joint once stood where its line belongs.
      if (lap?.line === LapTypeStick.DIRECT_T)
        lap.line = (lap === lapA ? template?.lapA : template?.lapB)?.line ?? BaseLabel.XCR;
      if (lap?.type === LapTypeStick.DIRECT_D && lap.part) lap.part = null;
    }
    MullionLapUtil.rejoin(section);
  }

  compateFanLapErrors(): void {
    const bars = this.plan?.partsOf(...SASH_BARS) ?? [];
    for (const bar of bars) {
      // The template names what the ends meet, but not the bars that a sash was divided by.
      for (const lap of [bar.lapA, bar.lapB]) {
        const met = lap && LapUtil.autoFindFanLapSection(bar, lap === bar.lapA);
        if (met) joinTo(lap, met);
      }
    }
  }
}
