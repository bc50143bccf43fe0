import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { createLayer } from '@edit/catalog/templates/createLayer';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import type { FillRail } from '../rails/FillRail';
import { LayerData } from './LayerData';
import type { PartGlassData } from './PartGlassData';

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
    return glass.layers?.map((layer) => LayerUtil.createData(createLayer(layer, template, glass), part)) ?? null;
  }
}
