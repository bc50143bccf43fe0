import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { FanType } from '@edit/codes/FanType';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, held, link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import type { LayerData } from '../fills/LayerData';
import { LayerUtil } from '../fills/LayerUtil';
import { PartUtil } from '../parts/PartUtil';
import type { PartView } from '../parts/PartView';
import { RailRulerData } from '../rulers/RailRulerData';

/** One of the stacked pieces into which glazing rails divide the fill of a sash. */
export class FillRail extends record(BaseData, {
  /** From the bottom, counted from 1. */
  index: num('index', 0),
  /** Share of the sash's height; the pieces add up to 1. */
  percentHeight: num('percentHeight', 0),
  label: text('label'),
  visible: flag('visible', true),
  x: num('x', 0),
  y: num('y', 0),
  fanID: text('fanID'),
  fan: link('fanID', (id) => PartUtil.retrieveData(id, PartCode.FAN)),
  glassID: text('glassID'),
  glass: link('glassID', (id): SchemeGlassData | null => SchemeUtil.retrieveData(id, SchemeType.GLASS)),
  technicsID: text('technicsID'),
  technics: link('technicsID', (id) => ProfileUtil.retrieveTechnics(id)),
  /** The panes; none for a piece without glass. */
  layers: held<readonly LayerData[] | null>(null),
  /** The catalog has dropped the make-up, the processing or the screen. */
  glassInvalidated: held(false),
  technicsInvalidated: held(false),
  yarnInvalid: held(false),
}) {
  declare ruler: RailRulerData;
  declare view: PartView | null;
  declare private chosen: boolean | undefined;

  constructor(raw?: object | string | null) {
    super(raw, 'FillRail');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    const known = this.data?.id;
    super.parse(raw, replace);
    const id = this.data.id || known;
    if (id) UIDUtil.regist(String(id));
    this.data.id = id || UIDUtil.generate();
    this.layers = LayerUtil.createDatas(this.data.layers, this);
    this.ruler = new RailRulerData(this.data.ruler as JsonMap | undefined);
    this.ruler.host = this;
  }

  override toJSONObject(): JsonMap {
    const layers = this.layers?.filter((layer) => !layer.deleted).map((layer) => layer.toJSONObject()) ?? null;
    return { ...super.toJSONObject(), layers, ruler: this.ruler.toJSONObject() };
  }

  /** Also copies panes and ruler, which aren't in the map. */
  protected override cloneAttributes(target: this): this {
    target.parse(this.toJSONObject());
    target.raw = this.raw;
    return target;
  }

  /** Tells the dialogs what it is, as the code of a part does. */
  get code(): string {
    return 'fillRail';
  }

  /** In mm. */
  get realHeight(): number {
    const height = (this.fan?.layout.height ?? 0) * this.percentHeight;
    return height || (this.getProperty('realHeight', 'number', 0) as number);
  }

  set realHeight(value: number) {
    this.setProperty('realHeight', value);
  }

  /** The FanType of its sash. */
  get type(): number {
    return this.fan?.type ?? 0;
  }

  get profile(): ProfileGlassData | ProfileYarnData | null {
    if (this.type !== FanType.YARN) return this.layers?.[0]?.profile ?? null;
    return this.getLink('profileID', (id) => ProfileUtil.retrieveYarn(id)) as ProfileYarnData | null;
  }

  /** Only a screen has a profile of its own. */
  set profile(value: ProfileGlassData | ProfileYarnData | null) {
    if (this.type === FanType.YARN) this.setLink('profileID', value);
  }

  get profileID(): string {
    return this.type === FanType.GLASS ? (this.profile?.id ?? '') : (this.getProperty('profileID') as string);
  }

  set profileID(value: string) {
    if (this.type === FanType.YARN) this.setProperty('profileID', value);
  }

  get numLayers(): number {
    return this.glass?.numLayers ?? this.layers?.length ?? 0;
  }

  /** Of the glass, in mm. */
  get thickness(): number {
    return this.glass?.thickness ?? 0;
  }

  get selected(): boolean {
    return this.chosen ?? false;
  }

  set selected(value: boolean) {
    this.chosen = value;
    if (this.view) this.view.selected = value;
  }
}
