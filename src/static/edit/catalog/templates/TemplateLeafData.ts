import { flag, num, record, text, toggle } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { TemplateAreaVesselData } from './TemplateAreaVesselData';

/** What fills a frame opening, with its sashes. */
export class TemplateLeafData extends record(TemplateAreaVesselData, {
  /** A LeafType. */
  type: text('type'),
  shape: text('shape', 'square'),
  numTracks: num('numTracks'),
  /** Sashes side by side. */
  numSplits: num('numSplits'),
  numGlasses: num('numGlasses'),
  numYarns: num('numYarns'),
  numGauzes: num('numGauzes'),
  numBrights: num('numBrights'),
  numActives: num('numActives'),
  hasTransfer: flag('hasTransfer'),
  transferID: text('transferID'),
  plateID: text('plateID'),
  /** Splits the sashes in two groups: those with a greater split number, and the others. */
  openPosition: text('openPosition'),
  planeRemark: text('plane_remark'),
  /** The latest edit time of the leaf, its sashes and its transfer frames. */
  editTime: num('editTime', 0),
  /** One sash, that of split `leafOrder`, is `leafMagnification` times as wide as the others. */
  averageOptimize: toggle('averageOptimize', true),
  leafOrder: num('leafOrder', 1),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  get leafMagnification(): number {
    return (this.getProperty('leafMagnification', 'number', 1) as number) || 1;
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'type', 'shape', 'numTracks', 'numSplits', 'numGlasses', 'numYarns', 'numGauzes', 'numBrights');
    this.copy(raw, 'numActives', 'hasTransfer', 'plateID', 'openPosition');
    raw.plane_remark = this.planeRemark;
    this.copy(raw, 'editTime');
  }
}
