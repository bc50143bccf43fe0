import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { TechnicsUtil } from '@edit/catalog/materials/TechnicsUtil';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import { SchemeType } from '@edit/codes/SchemeType';
import { held, link, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { LayoutData } from '../graph/LayoutData';
import { followed } from '../parts/followed';
import { reportUnreadable } from '../parts/reportUnreadable';
import { GlassUtil } from './GlassUtil';
import type { LayerData } from './LayerData';
import { LayerUtil } from './LayerUtil';
import { PartFillData } from './PartFillData';
import { PartGlassHoleData } from './PartGlassHoleData';

/** A glass: its make-up, panes, processing and holes. */
export class PartGlassData extends record(
  followed(
    PartFillData,
    'glass',
    (id): SchemeGlassData | null => SchemeUtil.retrieveData(id, SchemeType.GLASS),
    (glass) => glass.children,
  ),
  {
    technicsID: text('technicsID'),
    technics: link('technicsID', (id) => TechnicsUtil.retrieveTechnics(id)),

    /** The panes, by index. */
    layers: held<readonly LayerData[] | null>(null),
    holeInfo: held<readonly PartGlassHoleData[]>(null!),
    /** The catalog has dropped the make-up, or the processing. */
    glassInvalidated: held(false),
    technicsInvalidated: held(false),
  },
) {
  /** What `holeInfo` became of a text that couldn't be read: as long as it stands, that text is written back. */
  declare private unread: readonly PartGlassHoleData[] | undefined;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    if (this.data.layout) this.layout = new LayoutData(this.data.layout);
    this.layers = LayerUtil.createDatas(this.data.layers, this);
    this.unread = undefined;
    this.holeInfo = this.readHoles(this.data.holeInfo);
  }

  // The text is JSON with single quotes for double ones.
  private readHoles(stored: unknown): PartGlassHoleData[] {
    if (!stored) return [];
    try {
      const holes = JSON.parse(String(stored).replaceAll("'", '"')) as (JsonMap | null)[] | null;
      return (holes ?? []).map((hole) => {
        const data = new PartGlassHoleData(this);
        data.init(hole ?? {});
        return data;
      });
    } catch {
      reportUnreadable(this, '玻璃开孔');
      return (this.unread = []);
    }
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    json.layers = this.layers?.filter((layer) => !layer.deleted).map((layer) => layer.toJSONObject()) ?? null;
    if (this.holeInfo !== this.unread)
      json.holeInfo = JSON.stringify(this.holeInfo.map((hole) => hole.toObject())).replaceAll('"', "'");
    json.layout = this.layout.toJSONObject();
    return json;
  }

  get numLayers(): number {
    return this.glass ? this.glass.numLayers : (this.getProperty('numLayers', 'number') as number);
  }

  set numLayers(value: number) {
    this.setProperty('numLayers', value);
  }

  override get thickness(): number {
    return this.getProperty('thickness', 'number', 0) as number;
  }

  override set thickness(value: number) {
    this.setProperty('thickness', value);
  }

  /** Of the first pane. */
  override get profile(): ProfileGlassData | null {
    return this.layers?.[0]?.profile ?? null;
  }

  override get profileID(): string {
    return this.profile?.id ?? '';
  }

  override set profileID(value: string) {
    this.setProperty('profileID', value);
  }

  get temGlass(): TemplateGlassData | null {
    return this.template as TemplateGlassData | null;
  }

  get isDefaultGlass(): boolean {
    return this.temGlass !== null && this.glass === this.temGlass.glassDefault;
  }

  get isDefaultTechnics(): boolean {
    return this.glass !== null && this.glass.defaultTechnicsID === this.technicsID;
  }

  /** The make-ups that suit the size of the fill. */
  get optionGlassesAutofit(): readonly SchemeGlassData[] | null {
    return GlassUtil.retrieveProviderAutofit(this);
  }
}
