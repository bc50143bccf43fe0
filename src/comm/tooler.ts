import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { phone } from '@phone/platform/Phone';
import { formatDateTime } from '@shared/page/dates';

/** Values are stored as text; a missing one reads back as none. */
export function saveData(key: string, value: unknown): void {
  phone.storage.setItem(key, String(value ?? null));
}

export function readData(key: string): string | null {
  const text = phone.storage.getItem(key);
  return text === 'null' || text === 'undefined' ? null : text;
}

/** A stored list or map. None when there is none, or when its text is spoilt. */
export function readJson<T>(key: string): T | null {
  try {
    return JSON.parse(readData(key) ?? 'null') as T | null;
  } catch {
    return null;
  }
}

export function removeData(key: string): void {
  phone.storage.removeItem(key);
}

/** Empties the storage, except for the installed version and what still has to be sent. */
export function clear(): void {
  const names = ['versionType', 'appWgtVersion', ...phone.storage.keys().filter(StorageUtil.isWork)];
  const kept = names.map((key) => [key, phone.storage.getItem(key)] as const);
  phone.storage.clear();
  for (const [key, text] of kept) if (text !== null) phone.storage.setItem(key, text);
}

export function getAllData(): { key: string; val: string }[] {
  return phone.storage.keys().map((key) => ({ key, val: phone.storage.getItem(key) ?? '' }));
}

/** Shows a message, unless it is empty. */
export function toast(text: unknown): void {
  if (text) phone.toast(String(text));
}

/** Pixels of a length in screen units: 750 of them span the screen, up to a point. */
export function rpx2px(units: number): number {
  const { width } = phone.screen.current;
  return units * (width > 750 ? 0.8 : width / 750);
}

/** Fades a view in and lets it slide to its place. Times in ms. */
export function animat(view: HTMLElement | null | undefined, duration: number, delay: number, opacity = 1): void {
  if (!view) return;
  view.style.transition = `opacity ${duration}ms ease ${delay}ms, transform ${duration}ms ease ${delay}ms`;
  view.style.opacity = String(opacity);
  view.style.transform = 'translateY(0)';
}

/** Turns the screen by the stored schedule: "300-v 1200-h" is upright after 300 ms and on its side after 1200. */
export function changeOrientation(): void {
  for (const step of (readData('time') || '300-v 1200-h').split(' ')) {
    const [time, direction] = step.split('-');
    const orientation = { v: 'portrait-primary', h: 'landscape-primary' }[direction ?? ''];
    if (orientation) setTimeout(() => phone.screen.lock(orientation as 'portrait-primary'), Number(time));
  }
}

export async function getBound(selector: string, view: ParentNode): Promise<DOMRect | null> {
  return view.querySelector(selector)?.getBoundingClientRect() ?? null;
}

export const timeFormat = formatDateTime;

/** @param time in ms */
export function dateFormatForSecond(time: number, withTime = false): string {
  return time ? timeFormat(new Date(time), withTime ? 'yyyy-MM-dd hh:mm:ss' : 'yyyy-MM-dd') : '';
}

/** @param time in ms, or a date */
export function dateFormatForTime(time: number | Date, pattern: string): string {
  return timeFormat(new Date(time), pattern);
}

/** @param month from 1 */
export function getMonthFinalDay(year: number, month: number): number {
  return new Date(year, month, 0).getDate();
}

type Tree<T> = readonly (T & { readonly children?: Tree<T> })[];

/** Follows the keys into nested records; an empty text where the way ends. */
export function getDeepDataCheck(source: unknown, ...keys: string[]): any {
  let value: any = source;
  for (const key of keys) value = value?.[key];
  return value ?? '';
}

export interface Region {
  readonly value: string;
  readonly label: string;
  readonly children?: readonly Region[];
}

/** Provinces, cities and districts. */
export type CityTree = readonly Region[];

/** Region and street of an order's building site. */
export function getAddressFromOrder(order: unknown, city: CityTree): string {
  const common = getDeepDataCheck(order, 'extend_order_common') as Record<string, string | undefined> | '';
  if (!common) return '';
  const address = common.project_address ?? '';
  const ids = [common.province_id, common.city_id, common.area_id];
  if (ids.some((id) => !id)) return address;
  const labels: string[] = [];
  let level: CityTree = city;
  for (const id of ids) {
    const region = level.find(({ value }) => String(value) === String(id));
    if (!region) return '';
    labels.push(region.label);
    level = region.children ?? [];
  }
  return [...labels, address].join(' ');
}

/** The way from the top to the first node that passes, children before siblings. Empty without one. */
export function treeFindPath<T extends object>(tree: Tree<T> | null | undefined, test: (node: T) => boolean): T[] {
  for (const node of tree ?? []) {
    if (test(node)) return [node];
    const below = treeFindPath(node.children, test);
    if (below.length) return [node, ...below];
  }
  return [];
}

interface Limits {
  readonly is_clerk?: unknown;
  readonly clerk_id?: unknown;
  readonly is_storeorder?: unknown;
}

/** The id of a clerk who sees only their own orders, else false. */
export function shouldToLimitOrderList({ is_clerk, clerk_id, is_storeorder }: Limits = {}): string | false {
  return Number(is_clerk) === 2 && Number(is_storeorder) === 2 && clerk_id ? String(clerk_id) : false;
}
