import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import type { FillRail } from '@edit/document/parts/FillRail';
import { LayerData } from '@edit/document/parts/LayerData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';

/** Makes the panes of a glass. */
export class LayerUtil extends NoInstance {
  static createData(raw: JsonMap, part: PartGlassData | FillRail | null = null): LayerData {
    const layer = new LayerData(raw);
    layer.part = part;
    return layer;
  }

  /** The panes of a stored glass, by index; none when it stores none. */
  static createDatas(stored: unknown, part: PartGlassData | FillRail): LayerData[] | null {
    const layers = ([stored ?? []].flat() as JsonMap[]).map((raw) => LayerUtil.createData(raw, part));
    return layers.length ? layers.sort((a, b) => a.index - b.index) : null;
  }

  /** The panes of a make-up, each with its default glass. @param template of the fill that they are for */
  static createDefaults(
    glass: SchemeGlassData,
    template: TemplateGlassData,
    part: PartGlassData | FillRail,
  ): LayerData[] | null {
    return (
      glass.layers?.map((layer) => LayerUtil.createData(LayerUtil.createRaw(layer, template, glass), part)) ?? null
    );
  }

  /** What a new pane starts with: the default glass of its place in the design. */
  static createRaw(
    layer: TemplateLayerData,
    template: TemplateGlassData,
    glass: SchemeGlassData | null = template.glass,
  ): JsonMap {
    return {
      index: layer.index,
      profileID: layer.defaultID,
      glassID: glass?.id,
      schemeType: glass?.type,
      schemeID: glass?.id,
      code: template.code,
      number: template.number,
      split: template.split,
      track: template.track,
    };
  }
}
