import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import { readPicture } from '../picture';

/** Files of a save: the key that answers their address, and the field that brings them. */
const PICTURES = { plan_img: 'thumbBytes', topview_img: 'topviewBytes', covering_img: 'coveringBytes' };
export const SHEETS = {
  order_file: 'orderJSON',
  pricejson_file: 'priceJSON',
  pricejson_store_file: 'priceForStoreJSON',
};

/** Every key that answers a file. */
export const FILE_KEYS = [...Object.keys(PICTURES), ...Object.keys(SHEETS)];

/** Beyond it, readers that follow the nesting run out of stack. */
const DEEPEST = 200;

export interface PlanFile {
  readonly key: string;
  readonly type: string;
  readonly ending: string;
  readonly body: Buffer;
}

export function readFiles(fields: Fields): PlanFile[] {
  const files: PlanFile[] = [];
  for (const [key, field] of Object.entries(PICTURES)) {
    const body = fields.bytes(field);
    if (body?.length) files.push({ key, ...readPicture(body) });
  }
  for (const [key, field] of Object.entries(SHEETS)) {
    const text = fields.decoded(field);
    if (!text) continue;
    readJson(text);
    files.push({ key, type: 'application/json', ending: 'json', body: Buffer.from(text) });
  }
  return files;
}

export function readScheme(text: string): Record<string, unknown> {
  const scheme = readJson(text);
  if (scheme === null || typeof scheme !== 'object' || Array.isArray(scheme)) throw new Refusal('方案数据无效');
  return scheme as Record<string, unknown>;
}

export function readJson(text: string): unknown {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    throw new Refusal('方案数据无效');
  }
  if (isDeeper(value, DEEPEST)) throw new Refusal('方案数据层级过深');
  return value;
}

/** Keys of parts that follow from the drawing or describe it, or are numbered anew by each save. */
const UNSEEN = /^(layout|check_type|bale|editTime|metalPackUpdateTime|ruler\w*|\w+OptionID)$/;

/** The part of a plan that its 3D model shows, to compare it with a later state. */
export function drawingOf({ areas, edges, hosts, parts, vertexes }: Readonly<Record<string, unknown>>): string {
  return JSON.stringify([areas, edges, hosts, parts, vertexes], (_key, value: unknown) => {
    if (value === null || typeof value !== 'object' || Array.isArray(value)) return value;
    const seen = Object.entries(value).filter(([key]) => !UNSEEN.test(key));
    return Object.fromEntries(seen.sort(([a], [b]) => (a < b ? -1 : 1)));
  });
}

/** The content of a price sheet or of the answers, without ids, which each save numbers anew. */
export const contentOf = (sheet: unknown): string =>
  JSON.stringify(sheet, (key, value: unknown) => (key === 'id' ? undefined : value));

function isDeeper(value: unknown, levels: number): boolean {
  if (value === null || typeof value !== 'object') return false;
  if (levels === 0) return true;
  for (const item of Object.values(value)) if (isDeeper(item, levels - 1)) return true;
  return false;
}

/** A plan without what customers may not see: the store's costs, and the catalog's prices of hardware. */
export const forCustomers = (drawing: object): string =>
  JSON.stringify(drawing, (key, value: unknown) => {
    if (key === 'cost') return undefined;
    const isHardware = key === 'infosMetalAll' && Array.isArray(value);
    return isHardware ? value.map((info: object) => ({ ...info, price: undefined })) : value;
  });

/** A price sheet for customers, without figures from which they could work out what the store pays. */
export function sheetForCustomers(sheet: PriceSheet): string {
  const { acreage, amount, height, items = [], length, seriesName, width } = sheet;
  const lines = items
    .filter(({ deleted }) => !deleted)
    .map(({ count, discount, tmpDiscount }) => ({ count, discount, tmpDiscount }));
  return JSON.stringify({ acreage, amount, height, length, seriesName, width, items: lines });
}

export interface PriceSheet extends Readonly<Record<string, unknown>> {
  readonly items?: readonly PriceLine[];
}

interface PriceLine {
  readonly hostID?: unknown;
  readonly deleted?: unknown;
  readonly amount?: unknown;
  readonly price?: unknown;
  readonly cost?: unknown;
  readonly isCustom?: unknown;
  /** It may be discounted. */
  readonly isSale?: unknown;
  readonly discount?: unknown;
  readonly tmpDiscount?: unknown;
  readonly count?: unknown;
}

/** The price sheet for some of a plan's frames and posts: their lines, summed up anew. */
export function priceOf(sheet: string, hosts: readonly string[]): { readonly amount: number; readonly text: string } {
  const whole = JSON.parse(sheet) as PriceSheet;
  const items = (whole.items ?? []).filter(({ hostID }) => hosts.includes(String(hostID)));
  const sum = (lines: readonly PriceLine[], figure: (line: PriceLine) => unknown): number =>
    Number(lines.reduce((total, line) => total + (Number(figure(line)) || 0), 0).toFixed(2));
  const counted = items.filter((line) => !line.deleted);
  const [price, amount] = [sum(counted, (line) => line.price), sum(counted, (line) => line.amount)];
  // The catalog's prices, without the shop's changes: with them the editor finds out whether they have changed.
  const given = items.filter((line) => !line.isCustom);
  const cost = sum(given, (line) => Number(line.cost) * (line.isSale ? Number(line.discount ?? 1) : 1));
  return { amount, text: JSON.stringify({ ...whole, price, cost, amount, items }) };
}
