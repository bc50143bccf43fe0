import type { JsonMap } from '@edit/framework/records/VO';
import type { SchemeGlassData } from '../schemes/SchemeGlassData';
import type { TemplateGlassData } from './TemplateGlassData';
import type { TemplateLayerData } from './TemplateLayerData';

/** What a new pane starts with: the default glass of its place in the design. */
export function createLayer(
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
