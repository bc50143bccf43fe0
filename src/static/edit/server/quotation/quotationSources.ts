/*
 * Describes how price items, limits and budget formulas are requested for a template and stored on
 * it. Prices and limits each have one path and tell designs apart by a type letter, while budgets
 * take path and fields from a table keyed by part code. Each source joins its own path, fields and
 * build function with the common part made by formulas, which writes the records back to the
 * template that served as the query.
 */
import { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { QuotationLimitData } from '@edit/catalog/quotation/QuotationLimitData';
import { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import { PartCode } from '@edit/codes/PartCode';
import type { Fields } from '../http/request';
import type { CatalogSource } from '../products/CatalogLoadCommand';
import { ALL, given } from '../requestIDs';

type Template = TemplatePartData;

const cornerOf = ({ scheme }: Template): SchemeBomCornerData | null => scheme as SchemeBomCornerData | null;

const product = ({ bom, product: own }: Template): Fields => given({ sys_id: bom?.id, pro_id: own?.id });

/** What prices and limits are asked by: the corner post, or the design within its product. */
function subject(template: Template, field: string): Fields {
  // A corner is named by its post's id alone, without sys_id and pro_id; given drops the field if
  // the scheme or its post is absent. A fan goes by its fanID instead of its template id.
  if (template.code === PartCode.CORNER) return given({ [field]: cornerOf(template)?.corner?.id });
  const id = template.code === PartCode.FAN ? (template as TemplateFanData).fanID : template.id;
  return { ...product(template), [field]: id };
}

const isFixed = (template: Template): boolean => (template as TemplateFanData).openMode === FanOpenMode.BRIGHT;
const isMesh = (template: Template): boolean => (template as TemplateFanData).type === FanType.GAUZE;

/** The server's letters for the kinds of designs; some calls know further ones. */
const TYPES: Readonly<Record<string, string>> = {
  [PartCode.FRAME]: 'K',
  [PartCode.LEAF]: 'ZS',
  [PartCode.CORNER]: 'ZJL',
};

/** What all three lists of formulas have in common: each belongs to one template. */
const formulas = <K extends 'quotationPrices' | 'quotationLimits' | 'quotationBudgets'>(name: K, failure: string) => ({
  assign: ({ query: template, records }: { query: Template; records: NonNullable<Template[K]> }): void => {
    // An empty answer is stored as null, not as an empty list, so readers must expect null even
    // after a successful load.
    template[name] = (records.length ? records : null) as Template[K]; // which also marks them as loaded
  },
  failure,
  subject: (template: Template) => template,
});

export const PRICES: CatalogSource<QuotationPriceData, Template> = {
  path: 'sysoffer/list',
  fields: (template) => {
    // A BRIGHT fan is D unless its type is GAUZE, which makes it S like the other fans. A code
    // that TYPES doesn't list yields undefined, and given then leaves type out of the request.
    const type =
      template.code === PartCode.FAN ? (isFixed(template) && !isMesh(template) ? 'D' : 'S') : TYPES[template.code];
    return { ...subject(template, 'project_id'), pageSize: ALL, ...given({ type }) };
  },
  build: (raw) => new QuotationPriceData(raw),
  ...formulas('quotationPrices', '加载报价数据失败！'),
};

export const LIMITS: CatalogSource<QuotationLimitData, Template> = {
  path: 'object_limit/list',
  fields: (template) => {
    const { code } = template;
    // Unlike for prices, a BRIGHT fan is D here even when its type is GAUZE, and sticks have the
    // letter T. A FRAME falls through both tests to TYPES and gets K.
    const type = code === PartCode.FAN ? (isFixed(template) ? 'D' : 'S') : code === PartCode.STICK ? 'T' : TYPES[code];
    return { ...subject(template, 'object_id'), pageSize: ALL, ...given({ type }) };
  },
  build: (raw) => new QuotationLimitData(raw),
  ...formulas('quotationLimits', '加载限制数据失败！'),
};

const byID =
  (field: string) =>
  (template: Template): Fields => ({ ...product(template), [field]: template.id });

/** Each kind of design has its own call for budget formulas, and its own way of being named. */
const BUDGET_CALLS: Readonly<Record<string, { path: string; fields: (template: Template) => Fields | null }>> = {
  [PartCode.FRAME]: { path: 'frame_calculation/list', fields: byID('frame_id') },
  [PartCode.STICK]: { path: 'stick_calculation/list', fields: byID('stick_id') },
  [PartCode.LEAF]: { path: 'leafall_calculation/list', fields: byID('leafall_id') },
  [PartCode.TRANSFER]: { path: 'transfer_calculation/list', fields: byID('transfer_id') },
  [PartCode.FAN]: {
    path: 'leafsingle_calculation/list',
    fields: (template) => {
      const { type, fanID } = template as TemplateFanData;
      return { ...product(template), leaf_type: type, leafsingle_id: fanID };
    },
  },
  [PartCode.CORNER]: {
    path: 'turn_calculation/list',
    fields: (template) => {
      const post = cornerOf(template);
      return post && { turn_id: post.cornerID };
    },
  },
};

/**
 * The call is chosen once, by the code of the template given here, but fields reads the template
 * passed to it later. Both need the same code, or the ids would go to another kind's path.
 */
export function budgetSource({ code }: Template): CatalogSource<QuotationBudgetData, Template> {
  const call = BUDGET_CALLS[code];
  return {
    path: call?.path ?? '',
    fields: (template) => {
      const fields = call?.fields(template);
      // Null comes from a code without a budget call or from a corner without a scheme. It is
      // handed on as null, since adding pageSize to it would make a request that names no design.
      return fields ? { ...fields, pageSize: ALL } : null;
    },
    build: (raw) => new QuotationBudgetData(raw),
    ...formulas('quotationBudgets', '加载算料数据失败！'),
  };
}
