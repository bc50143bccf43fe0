import type { TemplateLapData } from '@edit/catalog/templates/bars/TemplateLapData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, held, link, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { LapUtil } from '../profiles/LapUtil';
import type { PartData } from './PartData';
import { PartUtil } from './PartUtil';

/** The joint at one end of a bar: what it meets there and how the end is cut. */
export class LapData extends record(BaseData, {
  /** A LapTypeStick, or "45A" and "45B" for the mitres of frame corners. */
  type: text('type'),
  /** A BaseLabel: the line of the met bar along which the end is cut. */
  line: text('line'),
  edited: flag('edited'),
  lockAngle: flag('lockAngle'),
  hostID: text('hostID'),
  /** The bar that the joint belongs to. */
  host: link('hostID', (id) => PartUtil.retrieveData(id, PartUtil.SECTIONS)),

  /** Set once the joint was told that it meets nothing: then no neighbour is looked for. */
  alone: held<boolean | null>(null),
}) {
  /** Where the calculation cuts the end. */
  declare cut: Vector2D | null;

  constructor(raw?: object | string | null) {
    super(raw, 'lap');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.cut = null;
  }

  override written(): void {
    this.host?.written('lap');
  }

  get partID(): string {
    return this.getProperty('partID') as string;
  }

  set partID(value: string) {
    this.setProperty('partID', value);
  }

  /** The part met at this end: the stored one, else the neighbour that the catalog names. */
  get part(): PartData | null {
    const part = this.getLink('partID', (id) => PartUtil.retrieveData(id)) as PartData | null;
    return part ?? (this.alone ? null : LapUtil.retrieveNeighborSection(this));
  }

  set part(value: PartData | null) {
    if (!value) this.alone = true;
    this.setLink('partID', value);
  }

  /** Whether it lies at the start of its bar. */
  get start(): boolean {
    return !this.host || this.host.lapA === this;
  }

  get template(): TemplateLapData | null {
    const template = this.host?.template as TemplateSectionData | null | undefined;
    return (this.start ? template?.lapA : template?.lapB) ?? null;
  }

  /** Whether the user may change the type. */
  get changable(): boolean {
    return LapUtil.changable(this);
  }

  /** With the plane that the 3D model cuts the end by. */
  toPreview(): JsonMap {
    return { ...this.toJSONObject(), cutface: LapUtil.calculateCutface(this) };
  }
}
