import { Network } from '@edit/framework/session/Network';

/** How lists show the outcome of a plan's last validation, by its code. */
export const VALIDATE_STATUS_STYLES: Readonly<Record<string, { key: string; text: string; status: string }>> = {
  0: { key: '#000000', text: '未验算', status: 'default' },
  1: { key: 'green', text: '验算成功', status: 'success' },
  2: { key: 'red', text: '验算失败', status: 'error' },
  3: { key: '#1890ff', text: '限制警告', status: 'processing' },
  4: { key: 'orange', text: '限制不通过', status: 'warning' },
};

/**
 * Writes a date in the page's own time zone. One letter of y, M, d, h, m, s, q (quarter) and S (ms) gives the plain
 * number, two the number with two digits; a year has as many digits as letters. Only the first group of a letter counts.
 */
export function formatDateTime(date: Date, pattern: string): string {
  const parts = {
    M: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    q: Math.floor(date.getMonth() / 3) + 1,
  };
  let text = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length));
  for (const [letter, value] of Object.entries(parts))
    text = text.replace(new RegExp(`${letter}+`), (run) => String(value).padStart(run.length > 1 ? 2 : 1, '0'));
  return text.replace('S', String(date.getMilliseconds()));
}

export const formatDay = (value: string | number | Date): string => formatDateTime(new Date(value), 'yyyy-MM-dd');

/** The day of a moment that a server tells in seconds; nothing for none. */
export const dayOf = (seconds: unknown): string => (Number(seconds) ? formatDay(Number(seconds) * 1000) : '');

/** The fields that say something: what is searched for. */
export function dropEmptyKeys<T extends object>(fields: T): Partial<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<T>;
}

/** Nothing is validated or saved over such a connection. */
export const isSlowNetwork = (): boolean => Network.isWeak;

/** Why a plan isn't deleted. @param order number of the one that works by it */
export const whyKept = (order: string): string => `订单 ${order} 正在使用该方案，不能删除`;
