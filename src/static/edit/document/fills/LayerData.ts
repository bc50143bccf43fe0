import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { BaseData } from '@edit/framework/records/BaseData';
import { held, num, record, text } from '@edit/framework/records/record';
import { followed } from '../parts/followed';
import { PartUtil } from '../parts/PartUtil';
import type { FillRail } from '../rails/FillRail';
import type { PartGlassData } from './PartGlassData';

/** One pane of a glass. The pieces of a divided glass follow its panes. */
export class LayerData extends record(
  followed(
    record(BaseData, {
      /** Counted from 1. */
      index: num('index'),
      partID: text('partID'),
      /** These four are those of the glass that the pane was made for. */
      code: text('code'),
      number: text('number'),
      split: num('split'),
      track: num('track'),
    }),
    'profile',
    (id) => ProfileUtil.retrieveGlass(id),
    (layer) => twinsOf(layer as LayerData),
  ),
  {
    /** Left out when the glass is stored. */
    deleted: held(false),
    /** The catalog has dropped the glass of the pane. */
    layerInvalidated: held(false),
  },
) {
  declare private owner: PartGlassData | FillRail | undefined;

  constructor(raw?: object | string | null) {
    super(raw, 'layer');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.deleted = false;
    this.layerInvalidated = false;
  }

  override written(): void {
    this.part?.written('layer');
  }

  /** The glass, or the piece of a divided fill, that the pane belongs to. */
  get part(): PartGlassData | FillRail | null {
    return this.owner ?? PartUtil.retrieveData(this.partID, PartCode.GLASS);
  }

  set part(value: PartGlassData | FillRail | null) {
    this.owner = value ?? undefined;
  }

  /** What the glass's design says of the pane. */
  get template(): TemplateLayerData | null {
    return this.part?.glass?.layers?.[this.index - 1] ?? null;
  }
}

/** The same pane of the pieces below the glass. */
function twinsOf({ part, index }: LayerData): LayerData[] {
  const pieces = isPart(part, PartCode.GLASS) ? childrenOf(part, PartCode.GLASS) : [];
  return pieces.flatMap((piece) => piece.layers ?? []).filter((layer) => layer.index === index);
}
