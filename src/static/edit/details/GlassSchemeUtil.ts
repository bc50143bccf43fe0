import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import { LayerUtil } from '@edit/calculation/parts/LayerUtil';
import { PartCode } from '@edit/document/codes/PartCode';
import { childrenOf } from '@edit/document/parts/kinds';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** The make-up of glass. */
export class GlassSchemeUtil extends NoInstance {
  /** Gives a glass a make-up with its default panes and processing, and all that mullions have divided it into. */
  static applyTo(glass: PartGlassData, scheme: SchemeGlassData): void {
    const { label, numLayers, presetTechnicsID: technicsID, thickness } = scheme;
    glass.layers = LayerUtil.createDefaults(scheme, glass.temGlass!, glass);
    Object.assign(glass, { glass: scheme, technicsID, label, thickness, numLayers });
    for (const piece of childrenOf(glass, PartCode.GLASS)) GlassSchemeUtil.applyTo(piece, scheme);
  }
}
