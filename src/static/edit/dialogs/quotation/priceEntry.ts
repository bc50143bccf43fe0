import type { PriceValues } from '@edit/controllers/quotation/PriceLogic';
import { plainNumber } from '@edit/framework/utils/plainNumber';
import { MathUtil } from '@edit/geometry/MathUtil';

/** What is typed into the line editor. */
export interface PriceEntry {
  label: string;
  univalent: string;
  count: string;
  price: string;
}

const NUMBER = /-?\.?\d+(?:[.,]\d+)*\.?/;
/** Beside a number, for which # stands: a second one, a sum, a minus before its ¥, an accountant's brackets, 万, 12k. */
const ANOTHER = /[\d+*×÷%-]|[零一二两三四五六七八九十百千万亿]|\(\s*¥?#|#\s*[kw]/i;

/**
 * The first number in a text. It is money, so none of it gets lost: what could mean another number stays as it is typed,
 * and is refused.
 */
export function firstNumber(text: string): string {
  const plain = plainNumber(text).replace(/m[23]/g, ''); // a price may name its ㎡
  const number = NUMBER.exec(plain)?.[0] ?? '';
  return ANOTHER.test(plain.replace(number, '#')) ? text : number;
}

/** What a quantity costs; nothing typed is nothing to pay. Empty when one of the two is no number. */
export function amountOf({ univalent, count }: PriceEntry): string {
  const amount = MathUtil.float(Number(univalent) * Number(count), 2);
  return Number.isNaN(amount) ? '' : String(amount);
}

/** The values of an entry, or what is wrong with it. */
export function readEntry(entry: PriceEntry): PriceValues | string {
  const label = entry.label.trim();
  const [univalent, count, price] = [entry.univalent, entry.count, entry.price].map((text) => text.trim()) as [
    string,
    string,
    string,
  ];
  if (!label) return '项目名称不能为空！';
  if (!/^(\d+(\.\d{1,2})?)?$/.test(univalent)) return '请输入有效的单价！';
  if (!/^(\d+(\.\d{1,4})?)?$/.test(count)) return '请输入有效的数量！';
  if (!/^-?\d+(\.\d{1,2})?$/.test(price)) return '请输入有效的金额！';
  const value = (text: string): number | null => (text ? Number(text) : null);
  // All digits of the quantity count in the amount, so the line keeps them.
  return { label, univalent: value(univalent), price: Number(price), count: value(count) };
}

/** A discount is a share of the price, with two decimals. Null for anything else. */
export function readDiscount(text: string): number | null {
  const factor = /^[01](\.\d{1,2})?$/.test(text) ? Number(text) : NaN;
  return factor > 0 && factor <= 1 ? factor : null;
}
