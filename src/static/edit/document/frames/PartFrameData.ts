import type { ColorData } from '@edit/catalog/materials/ColorData';
import { ColorUtil } from '@edit/catalog/materials/ColorUtil';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { PartCode } from '@edit/codes/PartCode';
import { assign } from '@edit/framework/records/assign';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { held, link, num, record, text } from '@edit/framework/records/record';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { BordureData } from '../casing/BordureData';
import { ChildrenUtil } from '../graph/ChildrenUtil';
import { moduleLink } from '../parts/moduleLink';
import type { OrderOptionData } from '../parts/OrderOptionData';
import { OrderOptionUtil } from '../parts/OrderOptionUtil';
import { PartAreaVesselData } from '../parts/PartAreaVesselData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import { reportUnreadable } from '../parts/reportUnreadable';
import { StaticsUtil } from '../plan/StaticsUtil';
import { RulerData } from '../rulers/RulerData';
import { FrameUtil } from './FrameUtil';
import { HangingFeetData } from './HangingFeetData';

/** A frame that is bent along its width. Lengths in mm, the angle at the centre in radians. */
export interface ElevationArc {
  arcLength: number;
  chordHeight: number;
  chordLength: number;
  radius: number;
  angle: number;
  /** -1 for a frame that bulges into the room; else it bulges outward. */
  reverse?: number;
}

/** Rulers by what they measure, in the order in which a frame writes them. */
const RULERS = [
  'rulerHLv1',
  'rulerVLv1',
  'rulerLeafH',
  'rulerLeafV',
  'rulerStickHL',
  'rulerStickHR',
  'rulerStickVL',
  'rulerStickVR',
  'rulerComplexH',
  'rulerComplexV',
] as const;

const wallLink = (key: string) => link(key, (id) => PartUtil.retrieveWall(id));

/** The outer frame of one window or door, and what concerns it as a whole. Sizes in mm. */
export class PartFrameData extends record(PartAreaVesselData, {
  plateID: text('plateID'),
  /** Given to its hardware when the user changes it. */
  metalOffsetSill: num('metalOffsetSill', 0),
  /** Where it was placed against another: "0" left, "1" above, "2" right, "3" below, "-1" on its own. */
  position: text('position', '-1'),
  /** That of the catalog's design when it was last taken over; an older one than the template's is outdated. */
  editTime: num('editTime', 0),
  dependOnSectionFrameID: text('dependOnSectionFrameID'),
  dependOnSectionFrame: link('dependOnSectionFrameID', (id) => PartUtil.retrieveData(id)),
  /** Frames and corner posts joined to it. */
  rigupLeftID: text('rigupLeftID'),
  rigupLeft: moduleLink('rigupLeftID'),
  rigupRightID: text('rigupRightID'),
  rigupRight: moduleLink('rigupRightID'),
  rigupTopID: text('rigupTopID'),
  rigupTop: moduleLink('rigupTopID'),
  rigupBottomID: text('rigupBottomID'),
  rigupBottom: moduleLink('rigupBottomID'),
  leftWallID: text('leftWallID'),
  leftWall: wallLink('leftWallID'),
  topWallID: text('topWallID'),
  topWall: wallLink('topWallID'),
  rightWallID: text('rightWallID'),
  rightWall: wallLink('rightWallID'),
  bottomWallID: text('bottomWallID'),
  bottomWall: wallLink('bottomWallID'),
  bgWallID: text('bgWallID'),
  bgWall: wallLink('bgWallID'),
  /** A ValidateStateConsts code. */
  passValidate: num('check_type', 0),
  /** Of the label of an elevation arc, from the frame's top. */
  arcTextTop: num('arcTextTop', -180),
  lapType: num('lapType', 0),
  brandAttachedID: text('brandAttachedID'),

  colors: held<ColorData>(null!),
  /** Its width and its height. */
  rulerHLv2: held<RulerData>(null!),
  rulerVLv2: held<RulerData>(null!),
  arcInfo: held<Readonly<ElevationArc> | null>(null),
  /** Only the main frame has a casing and hanging feet. */
  bordure: held<BordureData | null>(null),
  hangingFeet: held<HangingFeetData | null>(null),
  /** The clerk's answers, in the order of the catalog's questions. The plan stores them. */
  orderOptions: held<readonly OrderOptionData[] | null>(null),
}) {
  static override readonly interfaces: readonly string[] = ['IColorHost', 'IPlate'];

  /** Its sides, mullions, compound edges and leaves, by the id of what each ruler measures. */
  declare rulerHLv1: KeyedCollection<RulerData>;
  declare rulerVLv1: KeyedCollection<RulerData>;
  declare rulerStickHL: KeyedCollection<RulerData>;
  declare rulerStickHR: KeyedCollection<RulerData>;
  declare rulerStickVL: KeyedCollection<RulerData>;
  declare rulerStickVR: KeyedCollection<RulerData>;
  declare rulerComplexH: KeyedCollection<RulerData>;
  declare rulerComplexV: KeyedCollection<RulerData>;
  declare rulerLeafH: KeyedCollection<RulerData>;
  declare rulerLeafV: KeyedCollection<RulerData>;
  /** Variables of the order options by their label, kept by the formula language. */
  declare orderOptionDic: object | null;

  protected override __initProp(): void {
    super.__initProp();
    this.orderOptionDic = null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { colors, arcInfo, bordure, hangingFeet } = this.data as Record<string, JsonMap | null | undefined>;
    this.colors = ColorUtil.createData(colors);
    this.colors.host = this;
    for (const key of ['rulerHLv2', 'rulerVLv2'] as const) {
      this[key] = assign(new RulerData(this.data[key] as JsonMap | undefined), { host: this, rulerType: 2 });
      delete this.data[key];
    }
    for (const key of RULERS) this.parseRuler(this.data, key, (this[key] = new KeyedCollection()));
    this.arcInfo = parseMap(arcInfo) as ElevationArc | null;
    if (!this.arcInfo && arcInfo && String(arcInfo) !== 'null') reportUnreadable(this, '立面弧');
    this.bordure = bordure ? new BordureData(bordure) : null;
    this.hangingFeet = hangingFeet ? new HangingFeetData(hangingFeet) : null;
    this.orderOptions = null;
  }

  /** Fills a collection with the ruler, or the rulers, that are stored under a key. */
  parseRuler(raw: JsonMap, key: string, rulers: KeyedCollection<RulerData>): void {
    for (const stored of [raw[key] ?? []].flat()) {
      const ruler = new RulerData(stored);
      ruler.host = this;
      rulers.set(ruler.partID, ruler);
    }
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    json.colors = this.colors.toJSONObject();
    json.rulerHLv2 = this.rulerHLv2.toJSONObject();
    json.rulerVLv2 = this.rulerVLv2.toJSONObject();
    json.arcInfo = JSON.stringify(this.arcInfo);
    for (const key of RULERS) {
      const stored = this[key].toArray().filter((ruler) => ruler.isStored);
      const rulers = stored.map((ruler) => ruler.toJSONObject());
      // A single ruler stands alone, unless the frame was read with a list.
      if (rulers.length) json[key] = rulers.length > 1 || Array.isArray(json[key]) ? rulers : rulers[0];
      else delete json[key];
    }
    for (const key of ['bordure', 'hangingFeet'] as const) {
      if (this[key]) json[key] = this[key].toJSONObject();
      else delete json[key];
    }
    return json;
  }

  override invalidateProductBom(): void {
    this.orderOptionDic = null;
    super.invalidateProductBom();
  }

  /** Other kinds first, then leaves, mullions and the frame's bars. */
  override get children(): readonly PartData[] {
    return ChildrenUtil.list<PartData>(this) ?? PartUtil.retrieveChildrenByFrame(this);
  }

  override set children(value: readonly PartData[] | null) {
    super.children = value;
  }

  /** Shows or hides everything but leaves and mullions. */
  setChildrenVisible(visible: boolean): void {
    for (const child of this.children)
      if (child.code !== PartCode.LEAF && child.code !== PartCode.STICK) child.visible = visible;
  }

  override get frame(): this {
    return this;
  }

  private get schemeFrame(): SchemeFrameData | null {
    return this.scheme as SchemeFrameData | null;
  }

  /** Depth in the wall: without a stored one that of the deepest bar, as far as the profiles are loaded. */
  get thickness(): number {
    if (this.hasProperty('thickness')) return this.getProperty('thickness', 'number') as number;
    return FrameUtil.calculateThickness(this);
  }

  set thickness(value: number) {
    this.setProperty('thickness', value);
  }

  get numEdges(): number {
    if (!this.hasProperty('numEdges')) return this.schemeFrame?.numEdges ?? 0;
    return this.getProperty('numEdges', 'number') as number;
  }

  set numEdges(value: number) {
    this.setProperty('numEdges', value);
  }

  /** The brand that was current when the frame was added. */
  get brandAttached(): BrandData | null {
    const brand = this.getLink('brandAttachedID', (id) => BrandUtil.retrieveData(id)) as BrandData | null;
    return brand ?? this.brand;
  }

  set brandAttached(value: BrandData | null) {
    this.setLink('brandAttachedID', value);
  }

  /** The options by the variable that formulas read them by. */
  get orderOptionMap(): KeyedCollection<OrderOptionData> {
    return OrderOptionUtil.retrieveVariableMap(this.orderOptions);
  }

  get price(): number {
    return this.schemeFrame?.price ?? 0;
  }

  get Custom_frame_thickness(): number {
    return this.schemeFrame?.Custom_frame_thickness ?? 0;
  }

  get custom_frame_thickness(): number {
    return this.Custom_frame_thickness;
  }

  /** It has a colour for each side of the wall. */
  get multiColor(): boolean {
    return this.bom?.multicolor ?? false;
  }

  get hasIndex3(): boolean {
    return FrameUtil.hasIndex3(this);
  }

  // --- size and place ---

  /** Whether it is the plan's main frame. */
  get main(): boolean {
    return this.area?.main ?? false;
  }

  get bounds(): Rectangle | null {
    return this.area?.bounds ?? null;
  }

  get center(): Point | null {
    return this.area?.center ?? null;
  }

  get width(): number {
    return this.bounds?.width ?? 0;
  }

  get height(): number {
    return this.bounds?.height ?? 0;
  }

  /** Of its bounding box, in m². */
  get acreage(): number {
    return this.area?.acreage ?? 0;
  }

  /** Of its outline, in m². */
  get accurateAcreage(): number {
    return this.area ? MathUtil.float(Shape2DUtil.acreage(this.area.shape) * 1e-6, 4) : 0;
  }

  /** From the floor to the frame's foot, and the same as it is drawn. */
  get sillHeight(): number {
    return FrameUtil.calculateFrameSillHeight(this);
  }

  get sillHeightView(): number {
    return FrameUtil.calculateFrameSillHeight(this, true);
  }

  // --- what it holds ---

  get numLeafs(): number {
    return StaticsUtil.staticsNumLeafs(this);
  }

  get numLeafBrights(): number {
    return StaticsUtil.staticsNumLeafBrights(this);
  }

  get numLeafActives(): number {
    return StaticsUtil.staticsNumLeafActives(this);
  }

  /** Fixed leaves, with or without the fixed sashes of the others. */
  get numFanBrightsWithActive(): number {
    return StaticsUtil.staticsNumFanBrights(this);
  }

  get numFanBrightsWithoutActive(): number {
    return StaticsUtil.staticsNumFanBrights(this, false);
  }

  get numFanActives(): number {
    return StaticsUtil.staticsNumFanActives(this);
  }

  /** Panes of the fixed sashes, in all leaves or only in the fixed ones. */
  get numFanBrightGlassesWithActive(): number {
    return StaticsUtil.staticsNumFanBrightGlasses(this);
  }

  get numFanBrightGlassesWithoutActive(): number {
    return StaticsUtil.staticsNumFanBrightGlasses(this, false);
  }

  get numFanGlasses(): number {
    return StaticsUtil.staticsNumFanGlasses(this);
  }

  get numFanYarns(): number {
    return StaticsUtil.staticsNumFanYarns(this);
  }

  get numFanGauzes(): number {
    return StaticsUtil.staticsNumFanGauzes(this);
  }

  get numSticks(): number {
    return StaticsUtil.staticsSticks(this);
  }

  override propertiesToString(): string[] {
    const [name = '', , ...rest] = super.propertiesToString();
    return [name, `模块编号:${this.bale}`, ...rest];
  }
}
