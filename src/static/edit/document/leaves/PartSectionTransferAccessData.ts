/*
 * Resolves an accessory bar's template from its scheme by code, number and position, and reports
 * the bar as not outlined.
 */
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { PartPositionData } from '../parts/PartPositionData';

/** An accessory bar of a transfer frame. */
export class PartSectionTransferAccessData extends PartPositionData {
  protected override findTemplate(): TemplatePartData | null {
    // The track is fixed at 1, so bars differing only in track get the same lookup.
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, 1, this.position);
  }

  override get outlined(): boolean {
    return false;
  }
}
