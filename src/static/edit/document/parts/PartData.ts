import type { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { Module } from '@edit/codes/kinds';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { Journal } from '@edit/framework/records/Journal';
import { flag, record, text } from '@edit/framework/records/record';
import type { Point } from '@edit/geometry/plane/Point';
import type { PartCornerData } from '../corners/PartCornerData';
import type { PartFrameData } from '../frames/PartFrameData';
import { LayoutData } from '../graph/LayoutData';
import { SerialData } from '../graph/SerialData';
import { PartUtil } from './PartUtil';
import type { PartView } from './PartView';

/** What the catalog objects of a part are found by. */
const CATALOG_KEYS: ReadonlySet<string> = new Set([
  'code',
  'number',
  'schemeType',
  'schemeID',
  'brandID',
  'bomID',
  'productID',
  'templateID',
  'position',
  'track',
  'split',
]);

/** Base of all pieces of a design. Kinds that the editor doesn't know are kept as this. */
export class PartData extends record(SerialData, {
  label: text('label'),
  /** Component number within the scheme. */
  number: text('number'),
  /** Module number: a letter for the kind and a running number. */
  bale: text('bale'),
  /** Shown and counted. */
  visible: flag('visible', true),
  /** A SchemeType; with the id it names the catalog's design that the part was built from. */
  schemeType: text('schemeType'),
  schemeID: text('schemeID'),
  /** These three count only for a part without a scheme. */
  brandID: text('brandID'),
  bomID: text('bomID'),
  productID: text('productID'),
}) {
  /** None without a canvas. */
  declare view: PartView | null;
  /** The code as read last, since nothing else is read as often. */
  declare private kind: string | undefined;
  /** Catalog objects found so far, by member. */
  declare private found: Map<string, object>;
  declare private marks: { selected: boolean; disabled: boolean; invisible: boolean };
  declare private placement: LayoutData | undefined;

  constructor(raw?: object | string | null, rootName = 'part') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.kind = undefined;
    this.found = new Map();
    this.marks ??= { selected: false, disabled: false, invisible: false };
    this.view ??= null;
  }

  protected override put(key: string, value: unknown): void {
    super.put(key, value);
    if (key === 'code') this.kind = undefined;
    if (CATALOG_KEYS.has(key)) this.found.clear(); // also when undo puts an id back
  }

  /** A PartCode. */
  get code(): string {
    return (this.kind ??= this.getProperty('code') as string);
  }

  set code(value: string) {
    this.setProperty('code', value);
  }

  /** Looks a catalog object up until it is found, then keeps it. */
  protected lookUp<T extends object>(member: string, find: () => T | null | undefined): T | null {
    const known = this.found.get(member) as T | undefined;
    if (known) return known;
    const found = find() ?? null;
    if (found) this.found.set(member, found);
    return found;
  }

  /** Keeps a catalog object as the answer for a member, whatever a look-up would find. */
  protected keep(member: string, value: object | null): void {
    const old = this.found.get(member);
    if (old === (value ?? undefined)) return;
    const write = (to: object | null | undefined): void => {
      if (to) this.found.set(member, to);
      else this.found.delete(member);
      this.written(member);
    };
    Journal.write(
      () => write(value),
      () => write(old),
      null,
    );
  }

  /** Lets the catalog be asked anew, after it was loaded or the part was given another design. */
  invalidateProductBom(): void {
    this.found.clear();
  }

  get scheme(): SchemePartData | null {
    return this.lookUp(
      'scheme',
      () => (this.schemeType && SchemeUtil.retrieveData(this.schemeID, this.schemeType)) || null,
    );
  }

  set scheme(value: SchemePartData | null) {
    this.setProperty('schemeID', value?.id);
    this.keep('scheme', value);
  }

  get template(): TemplatePartData | null {
    return this.lookUp('template', () => this.findTemplate());
  }

  /** The component of the scheme that the part was built from. */
  protected findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number);
  }

  get brand(): BrandData | null {
    return this.lookUp('brand', () => (this.scheme ? this.scheme.brand : BrandUtil.retrieveData(this.brandID)));
  }

  set brand(value: BrandData | null) {
    this.setProperty('brandID', value?.id);
    this.keep('brand', value);
  }

  /** The series. */
  get bom(): BomData | null {
    return this.lookUp('bom', () => (this.scheme ? this.scheme.bom : BomUtil.retrieveData(this.bomID)));
  }

  set bom(value: BomData | null) {
    this.setProperty('bomID', value?.id);
    this.keep('bom', value);
  }

  get product(): ProductData | null {
    return this.lookUp('product', () => (this.scheme ? this.scheme.product : ProductUtil.retrieveData(this.productID)));
  }

  set product(value: ProductData | null) {
    this.setProperty('productID', value?.id);
    this.keep('product', value);
  }

  /** Build order of the part's kind. */
  get priority(): number {
    return PartUtil.retrievePriority(this.code);
  }

  get frame(): PartFrameData | null {
    return null;
  }

  get corner(): PartCornerData | null {
    return null;
  }

  /** The frame or corner post that carries the part. */
  get host(): Module | null {
    return PartUtil.getHost(this);
  }

  /** Whether its frame or corner post has failed the check: then nothing of it is calculated, listed or paid. */
  get hasFailed(): boolean {
    return this.host?.passValidate === ValidateStateConsts.FAILED;
  }

  /** The part that stands for this one towards edges and joints. */
  get superPart(): PartData {
    return this;
  }

  /** Its outline on the canvas. */
  get shapePoints(): Point[] | null {
    return null;
  }

  /** Its place in the 3D model, filled by the calculation. */
  get layout(): LayoutData {
    return (this.placement ??= new LayoutData({ length: 0, width: 0, height: 0 }));
  }

  set layout(value: LayoutData) {
    this.placement = value;
  }

  get selected(): boolean {
    return this.marks.selected;
  }

  set selected(value: boolean) {
    this.mark('selected', value);
  }

  get disabled(): boolean {
    return this.marks.disabled;
  }

  set disabled(value: boolean) {
    this.mark('disabled', value);
  }

  /** Hidden on the canvas for the moment; nothing to do with `visible`. */
  get invisible(): boolean {
    return this.marks.invisible;
  }

  set invisible(value: boolean) {
    this.mark('invisible', value);
  }

  private mark(name: 'selected' | 'disabled' | 'invisible', value: boolean): void {
    this.marks[name] = value;
    if (this.view) this.view[name] = value;
  }

  /** Also copies what isn't in the map: joints, panes, colours, rulers. */
  protected override cloneAttributes(target: this): this {
    target.parse(this.toJSONObject());
    target.raw = this.raw;
    return target;
  }

  /** Labelled texts that describe the part in log lines. */
  propertiesToString(): string[] {
    return [`名称:${this.label}`, `构件编号:${this.number}`, `模块编号:${this.bale}`];
  }

  override toString(): string {
    return `[${this.propertiesToString().join(',')}]`;
  }
}
