import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { parentPart } from '../parts/family';
import type { PartData } from '../parts/PartData';
import { PartPositionData } from '../parts/PartPositionData';
import { SectionUtil } from '../parts/SectionUtil';

/** An accessory bar along a side of a frame. */
export class PartSectionFrameAccessData extends parentPart(PartPositionData) {
  override get sapwood(): SapwoodData | null {
    return super.sapwood ?? SectionUtil.retrieveBreakSapwood(this.parent);
  }

  override set sapwood(value: SapwoodData | null) {
    super.sapwood = value;
  }

  /** What is joined to the frame on this side. */
  getOutFramePartData(): PartData | null {
    return SectionUtil.outFramePart(this.frame, this.index);
  }

  protected override findTemplate(): TemplatePartData | null {
    const place = this.frame?.template?.shape === 'free' ? 'K_0' : this.position;
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, place);
  }

  override get outlined(): boolean {
    return false;
  }
}
