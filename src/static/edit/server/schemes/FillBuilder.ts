/*
 * Creates the glass, yarn or gauze template of a sash and attaches it to the leaf. Each of the
 * three methods looks up the default material, lets add build the template with its place and
 * offsets, then sets the default and the options on it. Glass gets a template even when no preset
 * is found, whereas yarn and gauze return without one.
 */
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { TemplateFillData } from '@edit/catalog/templates/TemplateFillData';
import type { TemplateGauzeData } from '@edit/catalog/templates/TemplateGauzeData';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import type { ParentTemplate } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { FanFill } from './SchemeBuilder';

/** Gives sashes the templates of what closes them, once the materials are loaded. */
export class FillBuilder extends NoInstance {
  /** Ids of the materials that the sash may have. */
  static optionsOf({ fill }: FanFill): string[] {
    // Empty entries are dropped, so an absent fill has no options and "12,,15" gives 12 and 15.
    return String(fill?.option_ids ?? '')
      .split(',')
      .filter((id) => id !== '');
  }

  private static defaultOf(fill: FanFill): string {
    // A numeric 0 or an empty default_id gives way to the first option: 0 with the options "7,9"
    // results in 7.
    return String(fill.fill?.default_id || FillBuilder.optionsOf(fill)[0] || '');
  }

  /** @param report that the catalog has no such glass; false when it couldn't be asked */
  static glass(fill: FanFill, report: boolean): void {
    const { glasses } = DWConfig.instance.scheme;
    const id = FillBuilder.defaultOf(fill);
    const preset = glasses.get(id) ?? null;
    if (!id) CVAlert.show('提示', `编号为“${fill.fan.number}”的单扇没有导入玻璃方案！`);
    else if (!preset && report) CVAlert.show('提示', `ID为“${id}”的玻璃方案已被停用！`);
    const glass = FillBuilder.add(fill, 'BL', parseMap(preset?.raw) ?? {}) as TemplateGlassData;
    glass.optionGlasses = FillBuilder.optionsOf(fill).flatMap((option) => glasses.get(option) ?? []);
    // The first option that the config holds stands in for a missing default. Options it doesn't
    // hold were already dropped by the flatMap above, so null means that neither was found.
    glass.glassDefault = preset ?? glass.optionGlasses[0] ?? null;
  }

  static yarn(fill: FanFill, report: boolean): void {
    const preset = ProfileUtil.retrieveYarn(FillBuilder.defaultOf(fill));
    if (!preset && report) CVAlert.show('提示：', '由于该系列没有导入默认纱网，因此不会创建纱网构件！');
    if (!preset) return;
    const { id, label: yarn_name } = preset;
    const yarn = FillBuilder.add(fill, 'SW', { id, default_yarn_id: id, yarn_name }) as TemplateYarnData;
    yarn.yarnDefault = preset;
    yarn.optionYarns = ProfileUtil.retrieveYarns(FillBuilder.optionsOf(fill));
  }

  /**
   * Takes no report flag, unlike the other two: a sash whose gauze isn't found stays without a
   * template and no message is shown.
   */
  static gauze(fill: FanFill): void {
    const preset = ProfileUtil.retrieveGauze(FillBuilder.defaultOf(fill));
    if (!preset) return;
    const { id, label: gauze_name } = preset;
    const gauze = FillBuilder.add(fill, 'FDW', { id, default_gauze_id: id, gauze_name }) as TemplateGauzeData;
    gauze.gauzeDefault = preset;
    gauze.optionGauzes = ProfileUtil.retrieveGauzes(FillBuilder.optionsOf(fill));
  }

  private static add(
    { leaf, fan, offset_w, offset_h }: FanFill,
    mpart_id: string,
    material: JsonMap,
  ): TemplateFillData {
    const place = { offset_w, offset_h, leaf_order: fan.split, tracks_order: fan.track, mpart_id };
    // The material is spread last, so its fields win over those of place if both have the same
    // name.
    const template = TemplateUtil.createPart({ ...place, ...material }, leaf) as TemplateFillData;
    // The parent is the sash, although the template is created for the leaf's scheme and kept in
    // the leaf's list.
    template.parent = fan as unknown as ParentTemplate;
    leaf.templates.push(template);
    return template;
  }
}
