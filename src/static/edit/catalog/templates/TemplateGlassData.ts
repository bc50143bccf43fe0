import { SchemeType } from '@edit/codes/SchemeType';
import { num, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { SchemeGlassData } from '../schemes/SchemeGlassData';
import { SchemeUtil } from '../schemes/SchemeUtil';
import { createLayer } from './createLayer';
import { TemplateFillData } from './TemplateFillData';

/** Glass of a sash; its id is that of the default glass scheme. */
export class TemplateGlassData extends record(TemplateFillData, {
  numLayers: num('numLayers', 1),
  /** In mm. */
  thickness: num('thickness', 1),
}) {
  /** The glass schemes that the sash permits. */
  declare optionGlasses: readonly SchemeGlassData[] | null;
  declare glassDefault: SchemeGlassData | null;

  protected override __initProp(): void {
    super.__initProp();
    this.optionGlasses ??= null;
    this.glassDefault ??= null;
  }

  get glass(): SchemeGlassData | null {
    return SchemeUtil.retrieveData(this.id, SchemeType.GLASS);
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    const { glass } = this;
    if (!glass) return;
    raw.glassID = glass.id;
    raw.numLayers = glass.numLayers;
    raw.thickness = glass.thickness;
    raw.technicsID = glass.presetTechnicsID ?? null;
    if (glass.layers) raw.layers = glass.layers.map((layer) => createLayer(layer, this, glass));
  }
}
