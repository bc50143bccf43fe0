import { record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { loadable } from '../materials/loadable';
import type { BomData } from '../products/BomData';
import type { BrandData } from '../products/BrandData';
import type { ProductData } from '../products/ProductData';
import type { QuotationBudgetData } from '../quotation/QuotationBudgetData';
import type { QuotationLimitData } from '../quotation/QuotationLimitData';
import type { QuotationPriceData } from '../quotation/QuotationPriceData';
import type { SchemePartData } from '../schemes/SchemePartData';
import { SchemeUtil } from '../schemes/SchemeUtil';
import { TemplateData } from './TemplateData';

/** A template that other templates belong to. */
export type ParentTemplate = TemplatePartData & { children: TemplatePartData[] };

/** One component of a scheme: the pattern for new parts, and where parts read what they don't store themselves. */
export class TemplatePartData extends loadable(
  record(TemplateData, {
    /** A PartCode. */
    code: text('code'),
    label: text('label'),
    /** Component number within the scheme. */
    number: text('number'),
    schemeType: text('schemeType'),
    schemeID: text('schemeID'),
  }),
  {
    quotationBudgets: 'quotationBudgetsSetted',
    quotationPrices: 'quotationPricesSetted',
    quotationLimits: 'quotationLimitsSetted',
  },
) {
  declare quotationBudgets: readonly QuotationBudgetData[] | null;
  declare quotationBudgetsSetted: boolean;
  declare quotationPrices: readonly QuotationPriceData[] | null;
  declare quotationPricesSetted: boolean;
  declare quotationLimits: readonly QuotationLimitData[] | null;
  declare quotationLimitsSetted: boolean;
  declare private owner: ParentTemplate | null;

  protected override __initProp(): void {
    super.__initProp();
    this.owner ??= null;
  }

  get scheme(): SchemePartData | null {
    return SchemeUtil.retrieveData(this.schemeID, this.schemeType);
  }

  get brand(): BrandData | null {
    return this.scheme?.brand ?? null;
  }

  get bom(): BomData | null {
    return this.scheme?.bom ?? null;
  }

  get product(): ProductData | null {
    return this.scheme?.product ?? null;
  }

  get shape(): string {
    return '';
  }

  /** The template that this one belongs to; its children stand in the order they were added. */
  get parent(): ParentTemplate | null {
    return this.owner;
  }

  set parent(value: ParentTemplate | null) {
    if (value === this.owner) return;
    const place = this.owner?.children.indexOf(this) ?? -1;
    if (place >= 0) this.owner!.children.splice(place, 1);
    this.owner = value;
    value?.children.push(this);
  }

  /** Lets the lists be loaded again, or, given false, counts them as loaded. */
  invalidateQuotationBudgets(invalid = true): void {
    this.quotationBudgetsSetted = !invalid;
  }

  invalidateQuotationPrices(invalid = true): void {
    this.quotationPricesSetted = !invalid;
  }

  invalidateQuotationLimits(invalid = true): void {
    this.quotationLimitsSetted = !invalid;
  }

  /** What a new part of a plan starts with, under the keys that parts store. */
  generatePartRaw(): JsonMap {
    const raw: JsonMap = {};
    this.copyProperties(raw);
    return raw;
  }

  copyProperties(raw: JsonMap): void {
    this.copy(raw, 'code', 'label', 'number', 'schemeType', 'schemeID');
  }

  /** Properties whose name is also the part's key. */
  protected copy(raw: JsonMap, ...names: (keyof this & string)[]): void {
    for (const name of names) raw[name] = this[name];
  }
}
