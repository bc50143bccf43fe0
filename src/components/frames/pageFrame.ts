import { inject, type InjectionKey, provide, type ShallowRef } from 'vue';

/** Opens the dialogs of a page for the page and for every component in it. */
export interface PageFrame {
  showAlert(message: string, title: string, callback?: (sure: boolean) => void): void;
  hideAlert(): void;
  showPrompt(tip: string, title: string, callback?: (answer: { sure: boolean; info: string }) => void): void;
  hidePrompt(): void;
  showCache(): void;
  hideCache(): void;
}

const FRAME: InjectionKey<PageFrame> = Symbol('frame');

/** For components inside a page's frame. The page itself has a template reference to it. */
export function usePageFrame(): PageFrame {
  const frame = inject(FRAME);
  if (!frame) throw new Error('only inside a page frame');
  return frame;
}

/** A frame that passes all calls on to a component, once that is mounted. */
export const frameOver = (holder: Readonly<ShallowRef<PageFrame | null>>): PageFrame => ({
  showAlert: (...wish) => holder.value!.showAlert(...wish),
  hideAlert: () => holder.value!.hideAlert(),
  showPrompt: (...wish) => holder.value!.showPrompt(...wish),
  hidePrompt: () => holder.value!.hidePrompt(),
  showCache: () => holder.value!.showCache(),
  hideCache: () => holder.value!.hideCache(),
});

/** Makes a component a frame over the dialogs that it holds. */
export function provideFrame(holder: Readonly<ShallowRef<PageFrame | null>>): PageFrame {
  const frame = frameOver(holder);
  provide(FRAME, frame);
  return frame;
}
