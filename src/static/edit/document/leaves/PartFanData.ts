import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { assign } from '@edit/framework/records/assign';
import { flag, held, link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { PartFrameData } from '../frames/PartFrameData';
import { AreaUtil } from '../graph/AreaUtil';
import type { PartMetalFanData } from '../hardware/PartMetalFanData';
import { apartVessel, childPart, inSash } from '../parts/family';
import { PartAreaVesselData } from '../parts/PartAreaVesselData';
import { PartUtil } from '../parts/PartUtil';
import { templated } from '../parts/templated';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { FillRail } from '../rails/FillRail';
import { RailUtil } from '../rails/RailUtil';
import { StrutRail } from '../rails/StrutRail';
import { RailRulerData } from '../rulers/RailRulerData';
import { StickFanUtil } from '../sashBars/StickFanUtil';
import type { PartLeafData } from './PartLeafData';

type Rail = StrutRail | FillRail;

/** A sash of a leaf, or its fixed light. What the catalog says of it counts before what the plan stores. */
export class PartFanData extends record(
  templated(
    templated(
      record(apartVessel(childPart(PartAreaVesselData)), {
        /** The sash's template within the leaf's scheme. */
        templateID: text('templateID'),
        /** The catalog's record of the single sash. */
        fanID: text('fanID'),
        fanNumber: text('fanNumber'),
        areaStickFanID: text('areaStickFanID'),
        /** The area of the mullion inside a sash that the sash lies in. */
        areaStickFan: link('areaStickFanID', (id) => AreaUtil.retrieveData(id)),
        railID: text('railID'),
        /** The design that divides the fill. */
        rail: link('railID', (id) => RailUtil.retrieveData(id)),
        yarnRailType: num('yarnRailType', 0),
        railBottomHeight: num('railBottomHeight', 0),
        metalSillHeight: text('metalSillHeight'),
      }),
      {
        /** A FanType. */
        type: num('type', 0),
        price: num('price', 0),
        /** A FanOpenMode. */
        openMode: num('openMode', 0),
        /** The same for the plan view. */
        planformMode: num('planformMode', 0),
      },
    ),
    /** The glass follows from the area of the fill. */
    { autofitGlass: flag('autofitGlass') },
    true,
  ),
  {
    /** Stacked pieces of a divided fill and the struts between them, from the bottom up. */
    strutRails: held<readonly StrutRail[] | null>(null),
    fillRails: held<readonly FillRail[] | null>(null),
  },
) {
  static override readonly interfaces: readonly string[] = ['IFan', 'IStickFan'];

  declare fillRuler: RailRulerData;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.strutRails = this.railsOf('strutRails', StrutRail);
    this.fillRails = this.railsOf('fillRails', FillRail);
    const ruler = new RailRulerData(this.data.fillRuler as JsonMap | undefined);
    this.fillRuler = assign(ruler, { host: this, editable: false });
  }

  private railsOf<T extends Rail>(key: string, RailClass: new (raw: JsonMap) => T): T[] | null {
    const stored = this.getProperty(key, 'list') as JsonMap[];
    const rails = stored.map((raw) => assign(new RailClass(raw), { fan: this }));
    return rails.length ? rails.sort((a, b) => a.index - b.index) : null;
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    for (const key of ['strutRails', 'fillRails'] as const) {
      delete json[key];
      const rails = (this[key] as readonly Rail[] | null)?.map((rail) => rail.toJSONObject());
      if (rails?.length) json[key] = rails.length > 1 ? rails : rails[0];
    }
    json.fillRuler = this.fillRuler.toJSONObject();
    return json;
  }

  get temFan(): TemplateFanData | null {
    return this.template as TemplateFanData | null;
  }

  // Split and track are the stored ones here: those of the template are what is being looked for.
  protected override findTemplate(): TemplatePartData | null {
    const { scheme, templateID } = this;
    if (!scheme) return null;
    if (templateID) return TemplateUtil.retrieveFan(scheme, templateID);
    return TemplateUtil.retrieveData(scheme, this.code, this.number, this.stored('track'), '', this.stored('split'));
  }

  private stored(key: string): number {
    return this.getProperty(key, 'number', 1) as number;
  }

  /** Place within its track, from 1. */
  get split(): number {
    return this.templateID && this.temFan ? Number(this.temFan.split) : this.stored('split');
  }

  set split(value: number) {
    this.setProperty('split', value);
  }

  /** From 1, nearest to the room. */
  get track(): number {
    return this.templateID && this.temFan ? Number(this.temFan.track) : this.stored('track');
  }

  set track(value: number) {
    this.setProperty('track', value);
  }

  get actionMode(): number {
    if (this.temFan) return this.temFan.actionMode;
    return this.data.actionMode === undefined ? this.openMode : this.stored('actionMode');
  }

  set actionMode(value: number) {
    this.setProperty('actionMode', value);
  }

  /** In square metres. */
  get acreage(): number {
    return this.area?.acreage ?? 0;
  }

  get width(): number {
    return this.area?.bounds.width ?? 0;
  }

  get height(): number {
    return this.area?.bounds.height ?? 0;
  }

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }

  get mainMetalFan(): PartMetalFanData | null {
    return PartUtil.retrieveMetalMainByFan(this) as PartMetalFanData | null;
  }

  override get shapePoints(): Point[] | null {
    return inSash(ShapeUtil.getShapePointsFan(this), this);
  }

  /** Bounds of its fill, or without one of its area. */
  get shapeBounds(): Rectangle | null {
    const fill = PartUtil.retrieveFillInFan(this);
    const bounds = (fill ? ShapeUtil.getBoundsFill(fill) : this.area?.bounds)?.clone() ?? null;
    return bounds && this.offsetInStickFan ? StickFanUtil.pointG2L(bounds, this) : bounds;
  }

  get shapeCenter(): Point | null {
    const center = this.area?.center ?? null;
    return center && this.offsetInStickFan ? StickFanUtil.pointG2L(center, this) : center;
  }

  override propertiesToString(): string[] {
    const [name = '', , ...rest] = super.propertiesToString();
    return [name, `模块编号:${this.bale}`, ...rest];
  }
}
