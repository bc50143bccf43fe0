import { inject, type InjectionKey, type Ref, ref } from 'vue';

/** Screens for a phone on its side, and upright ones. The same components serve both. */
export type Layout = 'landscape' | 'portrait';

export const LAYOUT: InjectionKey<Layout> = Symbol('layout');

/** That of the page's frame. */
export const useLayout = (): Layout => inject(LAYOUT, 'landscape');

/** A length for styles; screen units ("240rpx") become a share of the screen's width. */
export const toLength = (length: string): string => length.replace(/([\d.]+)rpx/g, 'calc($1 * var(--rpx))');

export const LAYER: InjectionKey<Readonly<Ref<HTMLElement | null>>> = Symbol('layer');

/** The element for what covers the page: a row of a list would cut it off. */
export const useLayer = (): Readonly<Ref<HTMLElement | null>> => inject(LAYER, ref(null));
