import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { LayerUtil } from '@edit/document/fills/LayerUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';

/** The make-up of glass. */
export class GlassSchemeUtil extends NoInstance {
  /** Whether a glass has the make-up, as it is today. Its panes and processing may have been chosen since. */
  static hasIt({ glass, glassInvalidated }: PartGlassData, scheme: SchemeGlassData): boolean {
    return glass === scheme && !glassInvalidated;
  }

  /** Gives a glass a make-up with its default panes and processing, and all that mullions have divided it into. */
  static applyTo(glass: PartGlassData, scheme: SchemeGlassData): void {
    const others = childrenOf(glass, PartCode.GLASS).filter((piece) => !GlassSchemeUtil.hasIt(piece, scheme));
    const { label, numLayers, presetTechnicsID: technicsID, thickness } = scheme;
    glass.layers = LayerUtil.createDefaults(scheme, glass.temGlass!, glass);
    assign(glass, { glass: scheme, technicsID, label, thickness, numLayers });
    for (const piece of others) GlassSchemeUtil.applyTo(piece, scheme);
  }
}
