import { SchemeType } from '@edit/codes/SchemeType';
import { list, num, record, text } from '@edit/framework/records/record';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { ProfileUtil } from '../materials/ProfileUtil';
import type { TechnicsData } from '../materials/TechnicsData';
import { TemplateLayerData } from '../templates/TemplateLayerData';
import { SchemePartData } from './SchemePartData';

/** A glass make-up: panes with spacers between them. */
export class SchemeGlassData extends record(SchemePartData, {
  index: num('index'),
  label: text('glass_name'),
  number: text('glass_code'),
  /** Labels of the spacers, joined by commas. */
  hollowThickness: text('hollowThickness'),
  /** In mm. */
  thickness: num('thickness', 0),
  price: num('price', 0),
  /** Fills of this area, in square metres, are offered the make-up by themselves. */
  acreageMax: num('max_fit_area', 0),
  acreageMin: num('min_fit_area', 0),
  numLayers: num('num_layers', 1),
  defaultTechnicsID: text('default_technics_id'),
  optionTechnicsIDs: list<string>('option_technics_ids'),
}) {
  /** The panes, counted from 1; none when the record lists none. */
  declare layers: TemplateLayerData[] | null;
  declare hollowThicknesses: readonly string[];

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.layers = DataUtil.resolveArr(null, this.data.layers as object[], TemplateLayerData) ?? null;
    const [firstOption] = this.optionTechnicsIDs;
    if (firstOption != null && ['', '0'].includes(String(this.data.default_technics_id ?? '').trim()))
      this.data.default_technics_id = firstOption;
    const spacers = this.hollowThickness.trim();
    this.hollowThicknesses = spacers ? spacers.split(',') : [];
  }

  override get code(): string {
    return SchemeType.GLASS;
  }

  get acreageAutofitable(): boolean {
    return this.acreageMax > 0;
  }

  get fitArea(): string {
    return `${this.acreageMin}-${this.acreageMax}`;
  }

  /** What a new glass is processed with, also while its record isn't loaded; nothing for none. */
  get presetTechnicsID(): string | undefined {
    const id = this.defaultTechnicsID;
    return id && id !== '0' ? id : undefined;
  }

  get defaultTechnics(): TechnicsData | null {
    return ProfileUtil.retrieveTechnics(this.defaultTechnicsID);
  }

  /** The finishes the user may choose, as far as they are loaded. */
  get optionTechnicses(): readonly TechnicsData[] {
    return ProfileUtil.retrieveTechnicses(this.optionTechnicsIDs);
  }
}
