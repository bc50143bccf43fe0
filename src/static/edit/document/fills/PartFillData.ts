import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { TemplateFillData } from '@edit/catalog/templates/TemplateFillData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { AbstractError } from '@edit/framework/errors/errors';
import { flag, held, num, record, text } from '@edit/framework/records/record';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import type { Point } from '@edit/geometry/plane/Point';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import { childPart, inSash, parentPart } from '../parts/family';
import { PartAreaData } from '../parts/PartAreaData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import { templated } from '../parts/templated';
import { SapwoodUtil } from '../profiles/SapwoodUtil';
import { ShapeUtil } from '../profiles/ShapeUtil';

/** Base of what closes a sash: glass, insect screens and security meshes. A divided fill has its pieces below it. */
export class PartFillData extends record(
  templated(
    record(parentPart(childPart(PartAreaData)), {
      /** Place of the sash on its track, and the track. */
      split: num('split', 1),
      track: num('track', 1),
      /** Ordered without this fill. */
      cancle: flag('cancle'),
    }),
    {
      /** Formulas of what is added to the calculated size in the cut list. */
      offsetW: text('offsetW'),
      offsetH: text('offsetH'),
    },
  ),
  {
    /** By index of the area's edge, the id of the edge material found for it, or null. */
    sapwoodIDs: held<Readonly<Record<string, string | null>>>({}),
  },
) {
  static override readonly interfaces: readonly string[] = ['IFan', 'IStickFan'];

  /** From the outline to the bounds of the frame, in mm; 0 until the fill is calculated. */
  declare marginFrameL: number;
  declare marginFrameR: number;
  declare marginFrameT: number;
  declare marginFrameB: number;

  protected override __initProp(): void {
    super.__initProp();
    this.marginFrameL ??= 0;
    this.marginFrameR ??= 0;
    this.marginFrameT ??= 0;
    this.marginFrameB ??= 0;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.sapwoodIDs = (parseMap(this.data.sapwoodIDs) as Record<string, string | null> | null) ?? {};
    delete this.data.sapwoodIDs;
  }

  override toJSONObject(): JsonMap {
    return { ...super.toJSONObject(), sapwoodIDs: { ...this.sapwoodIDs } };
  }

  override get bale(): string {
    return this.parent ? this.parent.bale : super.bale;
  }

  override set bale(value: string) {
    super.bale = value;
  }

  /** The whole of a divided fill. */
  override get superPart(): PartData {
    const { parent } = this;
    return parent && PartUtil.FILLS.has(parent.code) ? parent : this;
  }

  /** In mm. */
  get thickness(): number {
    return 0;
  }

  get profileID(): string {
    throw new AbstractError('profile');
  }

  set profileID(_value: string) {
    throw new AbstractError('profile');
  }

  get profile(): ProfileData | null {
    throw new AbstractError('profile');
  }

  set profile(_value: ProfileData | null) {
    throw new AbstractError('profile');
  }

  /** In edge materials one placeholder stands for all fills of a kind. */
  get sapwoodProfileID(): string {
    return ProfileUtil.retrieveSapwoodProfileByPart(this)?.id ?? '';
  }

  get sapwoods(): Record<string, SapwoodData | null> {
    const found = Object.entries(this.sapwoodIDs).map(([index, id]) => [index, SapwoodUtil.retrieveSapwood(id ?? '')]);
    return Object.fromEntries(found);
  }

  get temFill(): TemplateFillData | null {
    return this.template as TemplateFillData | null;
  }

  protected override findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, '', this.split);
  }

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }

  get fan(): PartFanData | null {
    return PartUtil.retrieveFanByChild(this);
  }

  get offsetInStickFan(): boolean {
    return this.fan?.offsetInStickFan ?? false;
  }

  /** Follows the sash. */
  set offsetInStickFan(_value: boolean) {}

  override get shapePoints(): Point[] | null {
    return inSash(ShapeUtil.getShapePointsFill(this), this.fan);
  }
}
