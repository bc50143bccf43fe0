import { ProfileUtil } from '@edit/calculation/profiles/ProfileUtil';
import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text } from '@edit/framework/records/record';
import { PartUtil } from '../registry/PartUtil';
import type { FillRail } from './FillRail';
import type { PartGlassData } from './PartGlassData';
import { undoable } from './undoable';

/** One pane of a glass. The pieces of a divided glass follow its panes. */
export class LayerData extends undoable(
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
  'deleted',
  'layerInvalidated',
) {
  /** Left out when the glass is stored. */
  declare deleted: boolean;
  /** The catalog has dropped the glass of the pane. */
  declare layerInvalidated: boolean;
  declare private owner: PartGlassData | FillRail | undefined;

  constructor(raw?: object | string | null) {
    super(raw, 'layer');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.deleted = false;
    this.layerInvalidated = false;
  }

  /** The glass, or the piece of a divided fill, that the pane belongs to. */
  get part(): PartGlassData | FillRail | null {
    return this.owner ?? (PartUtil.retrieveData(this.partID) as PartGlassData | null);
  }

  set part(value: PartGlassData | FillRail | null) {
    this.owner = value ?? undefined;
  }

  get profileID(): string {
    return this.getProperty('profileID') as string;
  }

  set profileID(value: string) {
    if (value === this.profileID) return;
    this.setProperty('profileID', value);
    for (const twin of this.twins()) twin.profileID = value;
  }

  get profile(): ProfileGlassData | null {
    return this.getLink('profileID', (id) => ProfileUtil.retrieveGlass(id)) as ProfileGlassData | null;
  }

  set profile(value: ProfileGlassData | null) {
    if (value === this.profile) return;
    this.setLink('profileID', value);
    for (const twin of this.twins()) twin.profile = value;
  }

  /** The same pane of the pieces below the glass. */
  private twins(): LayerData[] {
    const pieces = (this.part as PartGlassData | null)?.children ?? [];
    return pieces
      .flatMap((piece) => (piece as PartGlassData).layers ?? [])
      .filter((layer) => layer.index === this.index);
  }

  /** What the glass's design says of the pane. */
  get template(): TemplateLayerData | null {
    return this.part?.glass?.layers?.[this.index - 1] ?? null;
  }
}
