import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { positionIndex } from '@edit/catalog/templates/positionIndex';
import type { TemplateMetalFrameData } from '@edit/catalog/templates/TemplateMetalFrameData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { assign } from '@edit/framework/records/assign';
import { flag, num, record, text } from '@edit/framework/records/record';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import { childPart } from '../parts/family';
import { PartEdgeData } from '../parts/PartEdgeData';
import { PartUtil } from '../parts/PartUtil';
import { templated } from '../parts/templated';
import { MetalRulerData } from '../rulers/MetalRulerData';
import { MetalUtil } from './MetalUtil';

type Metal = ProfileMetalData | ProfileMetalPackData;

/** Hardware on a side of a frame. */
export class PartMetalFrameData extends templated(
  record(childPart(PartEdgeData), {
    /** "K_2" names the side; "-1" is on none. */
    position: text('position'),
    /** 1 a single item, 2 a pack. */
    type: num('type', 1),
    /** A MetalOrient: which way it faces. */
    orient: num('orient', 0),
    /** Component number of the bar it is mounted on. */
    bindNumber: text('bindNumber'),
    /** Of its picture, in degrees. */
    rotation: num('rotation', 0),
    /** That of the pack when it was chosen; a later one of the catalog makes the choice outdated. */
    metalPackUpdateTime: num('metalPackUpdateTime', 0),
    /** 1 the main hardware of its sash. */
    partType: num('partType', 0),
    showOptList: flag('showOptList', true),
  }),
  { trompil: num('trompil', 1) },
) {
  static override readonly interfaces: readonly string[] = ['IPosition'];

  /** Rulers of its height above the sill and above the ground. */
  declare rulerOffset: MetalRulerData;
  declare rulerOffsetGround: MetalRulerData;

  override parse(raw?: object | string | null, replace = true): void {
    const { offsetDefault, ...own } = parseMap(raw) ?? {};
    // A height that follows the frame isn't its own, and isn't kept when the item goes back to what was read.
    if (offsetDefault) delete own.offset;
    super.parse(raw && own, replace);
    this.rulerOffset = this.rulerOf('rulerOffset', { type: 0, rulerType: 5 });
    this.rulerOffsetGround = this.rulerOf('rulerOffsetGround', { type: 1, rulerType: 6 });
  }

  private rulerOf(key: string, types: { type: number; rulerType: number }): MetalRulerData {
    const ruler = new MetalRulerData(this.data[key] as JsonMap | undefined);
    delete this.data[key];
    return assign(ruler, { ...types, host: this });
  }

  override toJSONObject(): JsonMap {
    return {
      ...super.toJSONObject(),
      // An item that the catalog hasn't loaded must not become the default one.
      profileID: this.profile?.id ?? this.profileID,
      // Readers want the height in force; `offsetDefault` says that it follows the frame.
      offset: this.offset,
      ...(this.offsetDefault && { offsetDefault: true }),
      offsetGround: this.offsetGround,
      rulerOffset: this.rulerOffset.toJSONObject(),
      rulerOffsetGround: this.rulerOffsetGround.toJSONObject(),
    };
  }

  override get bale(): string {
    return this.parent ? this.parent.bale : super.bale;
  }

  override set bale(value: string) {
    super.bale = value;
  }

  /** The side, -1 for none. */
  get index(): number {
    return positionIndex(this.position);
  }

  get track(): number {
    return 1;
  }

  get temMetal(): TemplateMetalFrameData | null {
    return this.template as TemplateMetalFrameData | null;
  }

  get module(): TemplateMetalFrameData | null {
    return this.temMetal;
  }

  protected override findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, this.position);
  }

  /** Place among the hardware of its side. */
  get order(): number {
    return this.temMetal?.order ?? 0;
  }

  get colorEnabled(): boolean {
    return this.temMetal?.colorEnabled ?? false;
  }

  get codeEnabled(): boolean {
    return this.temMetal?.codeEnabled ?? false;
  }

  get profileID(): string {
    return this.getProperty('profileID') as string;
  }

  set profileID(value: string) {
    this.setProperty('profileID', value);
  }

  /** The chosen item or pack, else the catalog's default. */
  get profile(): Metal | null {
    const find = (id: string): Metal | null =>
      this.type === 2 ? ProfileUtil.retrieveMetalPack(id) : ProfileUtil.retrieveMetal(id);
    if (this.profileID) return this.getLink('profileID', find) as Metal | null;
    return this.temMetal?.defaultID ? find(this.temMetal.defaultID) : null;
  }

  set profile(value: Metal | null) {
    this.setLink('profileID', value);
  }

  // --- height, in mm ---

  /** Above the sill, within the reach of its side. */
  get offset(): number {
    const stored = this.getProperty('offset', 'number', -1) as number;
    return stored === -1
      ? MetalUtil.retrieveDefaultSillOffset(this)
      : MetalUtil.calculateLimitedSillOffset(this, stored);
  }

  set offset(value: number) {
    this.setProperty('offset', value);
  }

  /** Whether no height was set. */
  get offsetDefault(): boolean {
    return this.getProperty('offset', 'number', -1) === -1;
  }

  /** Back to the height that the product gives. */
  deleteOffset(): void {
    this.delProperty('offset');
  }

  /** Whether the height can be changed. */
  get offsetDisplay(): boolean {
    return (this.product?.metalSillHeightEditable ?? true) && this.edge?.direction === 'vertical';
  }

  get offsetGround(): number {
    return this.offset + (this.frame?.sillHeight ?? 0);
  }

  get offsetGroundView(): number {
    return this.offset + (this.frame?.sillHeightView ?? 0);
  }

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get fan(): PartFanData | null {
    return PartUtil.retrieveFanByChild(this);
  }
}
