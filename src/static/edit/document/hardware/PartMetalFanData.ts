import type { TemplateMetalFanData } from '@edit/catalog/templates/TemplateMetalFanData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { flag, held, num, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Point } from '@edit/geometry/plane/Point';
import { LayoutData } from '../graph/LayoutData';
import type { PartLeafData } from '../leaves/PartLeafData';
import { PartUtil } from '../parts/PartUtil';
import { templated } from '../parts/templated';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { StickFanUtil } from '../sashBars/StickFanUtil';
import { MetalUtil } from './MetalUtil';
import { PartMetalFrameData } from './PartMetalFrameData';

/** Hardware of a sash. */
export class PartMetalFanData extends templated(
  record(PartMetalFrameData, {
    /** Place of the sash on its track. */
    split: num('split', 1),
    /** The chosen item is no longer offered, missing or changed. */
    metalInvalid: held(false),
    /** The catalog has no such hardware any more: it isn't stored. */
    deleted: held(false),
  }),
  {
    /** Whether it stands in the cut list. */
    joinBudget: flag('joinBudget', true),
  },
) {
  static override readonly interfaces: readonly string[] = ['IFan', 'IStickFan'];

  /** The sash is shown apart, inside one of its mullions. */
  declare offsetInStickFan: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.offsetInStickFan ??= false;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    if (this.data.layout) this.layout = new LayoutData(this.data.layout);
  }

  override toJSONObject(): JsonMap {
    return {
      ...super.toJSONObject(),
      offsetFanBottom: this.offsetFanBottom,
      layout: this.layout.toJSONObject(),
    };
  }

  override get track(): number {
    return this.getProperty('track', 'number', 1) as number;
  }

  override set track(value: number) {
    this.setProperty('track', value);
  }

  get temMetalFan(): TemplateMetalFanData | null {
    return this.template as TemplateMetalFanData | null;
  }

  protected override findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, this.position, this.split);
  }

  get forceBudget(): boolean {
    return (this.temMetalFan as { forceBudget?: boolean } | null)?.forceBudget ?? false;
  }

  /** Height above the foot of its sash, in mm. */
  get offsetFanBottom(): number {
    return MetalUtil.calculateOffsetFanBottom(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }

  /** Where it is drawn. */
  get center(): Point | null {
    const point = ShapeUtil.getShapePointMetal(this);
    return point && this.offsetInStickFan && this.fan ? StickFanUtil.pointG2L(point, this.fan) : point;
  }
}
