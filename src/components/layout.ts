import { inject, type InjectionKey } from 'vue';

/** Screens for a phone on its side, and upright ones. The same components serve both. */
export type Layout = 'landscape' | 'portrait';

export const LAYOUT: InjectionKey<Layout> = Symbol('layout');

/** That of the page's frame. */
export const useLayout = (): Layout => inject(LAYOUT, 'landscape');

/** A length for styles; screen units ("240rpx") become a share of the screen's width. */
export const toLength = (length: string): string => length.replace(/([\d.]+)rpx/g, 'calc($1 * var(--rpx))');
