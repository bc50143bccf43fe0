import { flushPromises, mount, type VueWrapper } from '@vue/test-utils';
import { getActivePinia } from 'pinia';
import { type Component, h } from 'vue';
import { PAGE } from '@phone/components/usePage';
import { phone } from '@phone/platform/Phone';

/** Mounts a component as part of the top page. */
export async function mountPage(
  component: Component,
  props: object = {},
  slots: object = {},
): Promise<VueWrapper<any>> {
  const wrapper = mount(component, {
    props,
    slots: slots as Record<string, () => unknown>,
    attachTo: document.body,
    global: { plugins: [getActivePinia()!], provide: { [PAGE as symbol]: phone.pages.top } },
  });
  await flushPromises();
  return wrapper as VueWrapper<any>;
}

/** The same component several times, in one page. */
export const several = (component: Component, count: number): Component => ({
  render: () => Array.from({ length: count }, (_none, i) => h(component, { ref: `view${i}` })),
});

export const press = async (text: string): Promise<void> => {
  const all = [...document.querySelectorAll<HTMLElement>('button')];
  const button = all.findLast(
    (element) => element.textContent!.trim() === text || element.getAttribute('aria-label') === text,
  );
  if (!button) throw new Error(`no button "${text}" among ${all.map((element) => element.textContent).join()}`);
  button.click();
  await flushPromises();
};

/** Writes into the field with that label. */
export async function type(label: string, text: string): Promise<void> {
  const places = [...document.querySelectorAll<HTMLElement>('.van-field, label')];
  const field = places.find((place) => place.textContent!.includes(label))!.querySelector('input, textarea')!;
  (field as HTMLInputElement).value = text;
  field.dispatchEvent(new Event('input'));
  await flushPromises();
}
