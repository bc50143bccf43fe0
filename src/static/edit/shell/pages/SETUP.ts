import type { InjectionKey } from 'vue';

/** Builds the editor's registries, controllers and configuration anew. It knows every class, so the page hands it down. */
export const SETUP: InjectionKey<() => Promise<void>> = Symbol('setup');
