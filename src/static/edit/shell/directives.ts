import { PlatformUtil } from '@edit/framework/utils/PlatformUtil';
import { NOTHING } from '@shared/page/NOTHING';
import type { App, Directive } from 'vue';

/** Two clicks within this time are one double click, in ms. */
const DOUBLE = 300;
/** How long an element ignores further clicks after one, in ms. */
const GUARD = 600;

const bindings = new WeakMap<Element, AbortController>();

/** Listens until the element is unbound. */
function listen(element: Element, type: string, listener: (event: Event) => void, capture = false): void {
  if (!bindings.has(element)) bindings.set(element, new AbortController());
  element.addEventListener(type, listener, { capture, signal: bindings.get(element)!.signal });
}

const release = (element: Element): void => {
  bindings.get(element)?.abort();
  bindings.delete(element);
};

/** The element follows the pointer. */
const drag: Directive<HTMLElement> = {
  mounted(element) {
    const [down, move, up] = PlatformUtil.isMobile()
      ? ['touchstart', 'touchmove', 'touchend']
      : ['mousedown', 'mousemove', 'mouseup'];
    listen(element, down!, (event) => {
      let last = PlatformUtil.getMouse(event as MouseEvent);
      const end = new AbortController();
      const follow = (next: Event): void => {
        const point = PlatformUtil.getMouse(next as MouseEvent);
        const numbers = element.style.transform.match(/-?\d+(\.\d+)?/g) ?? [];
        const [x, y] = numbers.length === 2 ? numbers.map((text) => Math.trunc(Number(text))) : [0, 0];
        element.style.transform = `translate(${x! + point.clientX - last.clientX}px, ${y! + point.clientY - last.clientY}px)`;
        last = point;
      };
      window.addEventListener(move!, follow, { signal: end.signal });
      for (const type of [up!, 'touchcancel']) window.addEventListener(type, () => end.abort(), { signal: end.signal });
    });
  },
  unmounted: release,
};

/** Calls the named method of the component with the value and whether it was a double click. */
const dclick: Directive<HTMLElement, unknown, string, string> = {
  mounted(element, { arg = '', instance, value }) {
    clicked.set(element, value);
    let last = -Infinity;
    let timer: ReturnType<typeof setTimeout> | undefined;
    listen(element, 'click', (event) => {
      const call = (isDouble: boolean): void => {
        const methods = instance as Readonly<Record<string, (...values: unknown[]) => void>> | null;
        methods?.[arg]?.(clicked.get(element), isDouble, event);
      };
      clearTimeout(timer);
      const now = performance.now();
      if (now - last < DOUBLE) return call(true);
      last = now;
      timer = setTimeout(() => call(false), DOUBLE);
    });
  },
  updated: (element, { value }) => void clicked.set(element, value),
  unmounted: release,
};
const clicked = new WeakMap<Element, unknown>();

const NUMBERS: Readonly<Record<string, RegExp>> = {
  negative: /-?\d+(\.\d+)?/,
  integer: /\d+/,
  '': /\d+(\.\d+)?/,
};

/** Keeps only the first number of a finished entry. */
const number: Directive<HTMLElement, unknown, string, 'negative' | 'integer'> = {
  mounted(element, { arg = '' }) {
    // Before the field itself tells its owner of the change.
    const clean = ({ target }: Event): void => {
      const input = target as HTMLInputElement;
      input.value = NUMBERS[arg]!.exec(input.value)?.[0] ?? '';
      input.dispatchEvent(new Event('input', { bubbles: true }));
    };
    listen(element, 'change', clean, true);
  },
  unmounted: release,
};

/** Shows a substitute for a missing text. */
const empty: Directive<HTMLElement, string | undefined> = {
  mounted(element, { value }) {
    if (!element.textContent?.trim()) element.textContent = value || '-';
  },
};

function rest(element: HTMLElement, time: number): void {
  element.dataset.resting = '';
  setTimeout(() => delete element.dataset.resting, time);
}

/** Ignores repeated clicks. Until the next one counts, the element has the attribute "data-resting". */
const debounce: Directive<HTMLElement, number | undefined> = {
  mounted(element, { value = GUARD }) {
    let free = 0;
    const guard = (event: Event): void => {
      const now = performance.now();
      if (now >= free) {
        free = now + value;
        if (value) rest(element, value);
      } else {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    };
    listen(element, 'click', guard, true);
  },
  unmounted: release,
};

/** Pictures load once they are near: 1.3 screens away. Until they have come they have the attribute "data-coming". */
const lazy: Directive<HTMLImageElement, string> = {
  mounted(element, { value }) {
    element.dataset.src = value;
    element.dataset.coming = '';
    element.addEventListener('load', () => element.toggleAttribute('data-coming', element.src === NOTHING));
    element.addEventListener('error', () => void (element.src = NOTHING));
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (!entry?.isIntersecting) return;
        observer.disconnect();
        element.src = element.dataset.src!;
        delete element.dataset.src;
      },
      { rootMargin: '130% 0px' },
    );
    observer.observe(element);
    const controller = new AbortController();
    controller.signal.addEventListener('abort', () => observer.disconnect());
    bindings.set(element, controller);
  },
  updated(element, { value, oldValue }) {
    if (value === oldValue) return;
    if ('src' in element.dataset) element.dataset.src = value;
    else element.src = value;
  },
  unmounted: release,
};

const DIRECTIVES = { drag, dclick, number, empty, debounce, lazy };

export function installDirectives(app: App): void {
  for (const [name, directive] of Object.entries(DIRECTIVES)) app.directive(name, directive as Directive);
}

declare module 'vue' {
  interface GlobalDirectives {
    vDrag: typeof drag;
    vDclick: typeof dclick;
    vNumber: typeof number;
    vEmpty: typeof empty;
    vDebounce: typeof debounce;
    vLazy: typeof lazy;
  }
}
