import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { flag, num, record } from '@edit/framework/records/record';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PartMetalFanData } from '../hardware/PartMetalFanData';
import { parentPart, sashPart } from '../parts/family';
import { PartPositionData } from '../parts/PartPositionData';
import { PartUtil } from '../parts/PartUtil';

/** A side of a sash. */
export class PartSectionFanData extends record(parentPart(sashPart(PartPositionData)), {
  /** The bar moves with its sash when that opens in the 3D model. */
  moveFollow: flag('moveFollow'),
  /** Place of the sash on its track. */
  split: num('split', 1),
}) {
  static override readonly interfaces: readonly string[] = ['IFan'];

  /** Hardware mounted on this bar. */
  get bindingMetals(): PartMetalFanData[] {
    return PartUtil.retrieveBindingMetalsBySection(this) as PartMetalFanData[];
  }

  // All sides of a freely drawn sash are built alike.
  protected override findTemplate(): TemplatePartData | null {
    const place = this.fan?.template?.shape === 'free' ? 'S_0' : this.position;
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, place, this.split);
  }

  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_FAN;
  }

  override propertiesToString(): string[] {
    const texts = super.propertiesToString();
    return [...texts.slice(0, 4), `分格号:${this.split}`, ...texts.slice(4)];
  }
}
