import { BaseLabel } from '@edit/codes/BaseLabel';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { sashPart } from '../parts/family';
import { PartPositionData } from '../parts/PartPositionData';

/** The bar of a mullion inside a sash. It always lies centred on its edge and is named after its mullion. */
export class PartSectionStickFanData extends sashPart(PartPositionData) {
  static override readonly interfaces: readonly string[] = ['IBaseline'];

  override get bale(): string {
    return super.bale;
  }

  override set bale(_value: string) {}

  get baseline(): number {
    return 0.5;
  }

  set baseline(_value: number) {}

  get baselabel(): string {
    return BaseLabel.XZJ;
  }

  set baselabel(_value: string) {}

  get baselineView(): number {
    return 0.5;
  }

  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_STICK_FAN;
  }
}
