import type { ColorData } from '@edit/catalog/materials/ColorData';
import { ColorUtil } from '@edit/catalog/materials/ColorUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { BomData } from '@edit/catalog/products/BomData';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { flag, held, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { moduleLink } from '../parts/moduleLink';
import type { OrderOptionData } from '../parts/OrderOptionData';
import { OrderOptionUtil } from '../parts/OrderOptionUtil';
import { PartEdgeVesselData } from '../parts/PartEdgeVesselData';
import { PartUtil } from '../parts/PartUtil';
import { SapwoodUtil } from '../profiles/SapwoodUtil';
import { RulerData } from '../rulers/RulerData';
import { CornerUtil } from './CornerUtil';
import type { PartSectionCornerData } from './PartSectionCornerData';

/**
 * A post that joins two frames (or other posts) where the run of windows turns, or at 180 degrees runs on. Sizes in mm.
 */
export class PartCornerData extends record(PartEdgeVesselData, {
  /** Its two faces; which of them make up the thickness, the acreage type says. */
  width: num('width', 0),
  length: num('length', 0),
  height: num('height', 0),
  /** "corner_h" along a level edge, "corner_v" along an upright one. */
  shape: text('shape', 'corner_h'),
  /** The faces may take different colours. */
  multiColor: flag('multiColor'),
  lock: num('lock'),
  plateID: text('plateID'),
  /** That of the catalog's design when it was last taken over; an older one than the template's is outdated. */
  editTime: num('editTime', 0),
  /** Placed on its own, not against a frame or post. */
  isFree: flag('isFree'),
  /** The first free post of the plan. */
  main: flag('main'),
  /** Place among the free posts, -1 for the others. */
  index: num('index', -1),
  belongID: text('belongID'),
  /** The frame or post it belongs to. */
  belong: moduleLink('belongID'),
  /** What it joins: left or above, right or below. */
  rigupLeftID: text('rigupLeftID'),
  rigupLeft: moduleLink('rigupLeftID'),
  rigupRightID: text('rigupRightID'),
  rigupRight: moduleLink('rigupRightID'),
  /** A ValidateStateConsts code. */
  passValidate: num('check_type', 0),
  brandAttachedID: text('brandAttachedID'),
  showTurnWidth: flag('showTurnWidth'),
  autoSuit: flag('autoSuit', true),

  colors: held<ColorData>(null!),
  ruler: held<RulerData>(null!),
  /** The clerk's answers, in the order of the catalog's questions. */
  orderOptions: held<readonly OrderOptionData[] | null>(null),
}) {
  static override readonly interfaces: readonly string[] = ['IColorHost', 'IPlate'];

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.colors = ColorUtil.createData(this.data.colors as JsonMap | undefined);
    this.colors.host = this;
    this.ruler = new RulerData(this.data.ruler as JsonMap | undefined);
    this.ruler.host = this;
    delete this.data.ruler;
  }

  override toJSONObject(): JsonMap {
    return { ...super.toJSONObject(), colors: this.colors.toJSONObject(), ruler: this.ruler.toJSONObject() };
  }

  /** How far the run turns, in degrees from 0 to below 360. */
  get angle(): number {
    return MathUtil.moduloAngle(this.getProperty('angle', 'number', 90) as number);
  }

  set angle(value: number) {
    this.setProperty('angle', value);
  }

  /** A CornerAcreageType. Until it is set it follows the angle, as it would when the plan is opened again. */
  get acreageType(): number {
    return this.hasProperty('acreageType')
      ? (this.getProperty('acreageType', 'number') as number)
      : CornerUtil.retrieveAcreageTypeDefault(this);
  }

  set acreageType(value: number) {
    this.setProperty('acreageType', value);
  }

  /** The colours that its edge material shows: "A", "B" or "AB". */
  get colorType(): string {
    return SapwoodUtil.retrieveCornerColorType(this.sapwood);
  }

  set colorType(value: string) {
    this.setProperty('colorType', value);
  }

  /** Its own, else that of what it is joined to. */
  override get product(): ProductData | null {
    return (
      this.lookUp('product', () => ProductUtil.retrieveData(this.productID)) ?? CornerUtil.retrieveProductByCorner(this)
    );
  }

  override set product(value: ProductData | null) {
    super.product = value;
  }

  override get brand(): BrandData | null {
    return this.lookUp('brand', () => this.product?.brand);
  }

  override set brand(value: BrandData | null) {
    this.keep('brand', value);
  }

  override get bom(): BomData | null {
    return this.lookUp('bom', () => this.product?.bom);
  }

  override set bom(value: BomData | null) {
    this.keep('bom', value);
  }

  /** The brand to report for the post. */
  get brandAttached(): BrandData | null {
    const brand = this.getLink('brandAttachedID', (id) => BrandUtil.retrieveData(id)) as BrandData | null;
    return brand ?? this.brand;
  }

  set brandAttached(value: BrandData | null) {
    this.setLink('brandAttachedID', value);
  }

  override get corner(): this {
    return this;
  }

  get bomCorner(): SchemeBomCornerData | null {
    return this.scheme as SchemeBomCornerData | null;
  }

  get price(): number {
    return this.bomCorner?.price ?? 0;
  }

  get productDetails(): boolean {
    return this.bomCorner?.productDetails ?? true;
  }

  /** What the packing list calls the post. */
  get packLabel(): string {
    return this.bomCorner?.packLabel ?? '转角料';
  }

  /** The post's own bar. */
  get section(): PartSectionCornerData | null {
    return childrenOf(this, PartCode.SECTION_CORNER)[0] ?? null;
  }

  get sapwood(): SapwoodData | null {
    return childrenOf(this, PartUtil.SECTIONS).find((bar) => bar.sapwood)?.sapwood ?? null;
  }

  /** Weight of its profile, in kg per metre. */
  get gpm(): number {
    return this.section?.profile?.kgpm ?? 0;
  }

  /** Depth across the turn. */
  get thickness(): number {
    return CornerUtil.calculateThickness(this);
  }

  /** In square metres. */
  get acreage(): number {
    return MathUtil.float(this.thickness * this.height * 1e-6, 4);
  }

  /** The same with the calculated length. */
  get accurateAcreage(): number {
    return MathUtil.float(this.layout.length * this.thickness * 1e-6, 4);
  }

  /** The options by the variable that formulas read them by. */
  get orderOptionMap(): KeyedCollection<OrderOptionData> {
    return OrderOptionUtil.retrieveVariableMap(this.orderOptions);
  }

  get center(): Point | null {
    return this.edge?.lineCenter ?? null;
  }

  get bounds(): Rectangle | null {
    const { edge, thickness } = this;
    if (!edge?.p1 || !edge.p2) return null;
    return this.shape === 'corner_v'
      ? new Rectangle(edge.p1.x - thickness / 2, edge.p2.y, thickness, edge.length)
      : new Rectangle(edge.p1.x, edge.p1.y - thickness / 2, edge.length, thickness);
  }

  override propertiesToString(): string[] {
    const [name = '', , ...rest] = super.propertiesToString();
    return [name, `模块编号:${this.bale}`, ...rest];
  }
}
