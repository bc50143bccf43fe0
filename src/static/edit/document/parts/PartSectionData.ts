import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { ExpressionData } from '@edit/catalog/quotation/ExpressionData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { isPart } from '@edit/codes/kinds';
import { assign } from '@edit/framework/records/assign';
import { flag, held, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Point } from '@edit/geometry/plane/Point';
import type { PartCornerData } from '../corners/PartCornerData';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import { LapUtil } from '../profiles/LapUtil';
import { SapwoodUtil } from '../profiles/SapwoodUtil';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { RulerData } from '../rulers/RulerData';
import { childPart } from './family';
import type { LapData } from './LapData';
import { moduleLink } from './moduleLink';
import type { PartData } from './PartData';
import { PartEdgeData } from './PartEdgeData';
import { PartUtil } from './PartUtil';
import { SectionUtil } from './SectionUtil';
import { templated } from './templated';

/** A bar cut from a profile and laid along one edge. */
export class PartSectionData extends record(
  templated(
    record(childPart(PartEdgeData), {
      /** Counted from 1. */
      track: num('track', 1),
      profileID: text('profileID'),
      colorHostID: text('colorHostID'),
      /** The part whose colours the bar takes. */
      colorHost: moduleLink('colorHostID'),
      color: text('color'),
      /** The user chose the profile by hand: the validation leaves it alone, also after the plan was opened again. */
      profileDiy: flag('profileDiy'),
    }),
    {
      /** Formula of what is added to the length in the cut list. */
      formulaOffset: text('formulaOffset'),
      /** Whether it stands in the cut list. */
      joinBudget: flag('joinBudget', true),
      millTenon: num('millTenon', 1),
    },
  ),
  {
    /** How it meets its neighbours, at `edge.p1` and at `edge.p2`. */
    lapA: held<LapData | null>(null),
    lapB: held<LapData | null>(null),
    /** Shows its length. */
    ruler: held<RulerData | null>(null),
  },
) {
  static override readonly interfaces: readonly string[] = ['IExpression', 'IColorChain'];

  /** False when the validation finds that the profile of the id doesn't exist. */
  declare hasProfile: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.hasProfile = true;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { lapA, lapB, ruler } = this.data as Record<string, JsonMap | null | undefined>;
    this.lapA = this.lapOf(lapA);
    this.lapB = this.lapOf(lapB);
    this.ruler = ruler ? assign(new RulerData(ruler), { host: this }) : null;
    delete this.data.ruler;
  }

  private lapOf(raw: JsonMap | null | undefined): LapData | null {
    const lap = LapUtil.createDataByRaw(raw);
    if (lap) lap.host = this;
    return lap;
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    for (const key of ['lapA', 'lapB'] as const) {
      if (this[key]) json[key] = this[key].toJSONObject();
      else if (json[key]) delete json[key]; // a removed joint must not come back with the plan
    }
    if (this.ruler?.isStored) json.ruler = this.ruler.toJSONObject();
    return json;
  }

  /** That of the part it belongs to. */
  override get bale(): string {
    return this.parent ? this.parent.bale : super.bale;
  }

  override set bale(value: string) {
    super.bale = value;
  }

  get profile(): ProfileSectionData | null {
    return this.getLink('profileID', (id) => ProfileUtil.retrieveSection(id)) as ProfileSectionData | null;
  }

  set profile(value: ProfileSectionData | null) {
    this.setLink('profileID', value);
  }

  get sapwoodID(): string {
    return this.getProperty('sapwoodID') as string;
  }

  set sapwoodID(value: string) {
    this.setProperty('sapwoodID', value);
  }

  /** The edge material; the pieces of a divided bar take theirs from it. */
  get sapwood(): SapwoodData | null {
    if (this.isself) return SectionUtil.retrieveBreakSapwood(this.parent);
    return this.getLink('sapwoodID', (id) => SapwoodUtil.retrieveSapwood(id)) as SapwoodData | null;
  }

  set sapwood(value: SapwoodData | null) {
    this.setLink('sapwoodID', value);
  }

  get colors(): ColorData | null {
    return this.colorHost?.colors ?? null;
  }

  get temSection(): TemplateSectionData | null {
    return this.template as TemplateSectionData | null;
  }

  protected override findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track);
  }

  /** Which profile to take under which condition. */
  get expressions(): readonly ExpressionData[] | null {
    return this.temSection?.expressions ?? null;
  }

  get enableExpression(): boolean {
    return this.temSection?.enableExpression ?? false;
  }

  get enableArc(): boolean {
    return this.temSection?.enableArc ?? true;
  }

  /** Width of the profile between its outer lines. */
  get land(): number {
    return this.profile?.land ?? 0;
  }

  get sapwoodProfileID(): string {
    return this.profileID;
  }

  override get superPart(): PartData {
    const { parent } = this;
    return parent && isPart(parent, PartUtil.FILLS) ? parent : this;
  }

  /** Whether the canvas shows an outline of the bar. */
  get outlined(): boolean {
    return true;
  }

  override get shapePoints(): Point[] | null {
    return this.outlined ? ShapeUtil.getShapePointsSection(this) : null;
  }

  /** Width that the bar is drawn with, whatever its profile. */
  get thickness(): number {
    return 0;
  }

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  override get corner(): PartCornerData | null {
    return PartUtil.retrieveCornerByChild(this);
  }

  get leaf(): PartLeafData | null {
    return PartUtil.retrieveLeafByChild(this);
  }

  get fan(): PartFanData | null {
    return PartUtil.retrieveFanByChild(this);
  }

  override propertiesToString(): string[] {
    const [name, number, bale] = super.propertiesToString() as [string, string, string];
    return [
      name,
      number,
      `轨道号：${this.track}`,
      bale,
      `型材：${this.profile?.label || '空'}`,
      `边材：${this.sapwood?.id || '空'}`,
    ];
  }
}
