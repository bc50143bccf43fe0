import { reactive } from 'vue';
import { assign } from '@edit/framework/records/assign';
import type { Orientation, Screen, ScreenControl } from './Phone';

type Lockable = ScreenOrientation & { lock?(orientation: Orientation): Promise<void> };

/** What the system's bars and corners cover of the window. */
function readInsets(): Screen['insets'] {
  const probe = document.createElement('div');
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)';
  document.body.append(probe);
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(probe);
  probe.remove();
  const [top, right, bottom, left] = [paddingTop, paddingRight, paddingBottom, paddingLeft].map(
    (text) => parseFloat(text) || 0,
  ) as [number, number, number, number];
  return { top, right, bottom, left };
}

/** Whether the screen can be turned: that of a desk can't, where an upright window is only a narrow one. */
const isHeld = (): boolean => window.matchMedia('(pointer: coarse)').matches;

/**
 * Most browsers refuse to turn the screen. Where landscape is wanted and the window stays upright, the app is laid out
 * for a screen on its side and drawn turned clockwise.
 */
export class BrowserScreen implements ScreenControl {
  private readonly state = reactive({
    locked: null as Orientation | null,
    width: window.innerWidth,
    height: window.innerHeight,
    insets: readInsets(),
  });

  constructor() {
    window.addEventListener('resize', () => {
      assign(this.state, { width: window.innerWidth, height: window.innerHeight, insets: readInsets() });
    });
  }

  get isTurned(): boolean {
    const { locked, width, height } = this.state;
    return locked === 'landscape-primary' && height > width && isHeld();
  }

  get current(): Screen {
    const { width, height, insets } = this.state;
    if (!this.isTurned) return { width, height, insets, statusBarHeight: insets.top };
    const { top, right, bottom, left } = insets;
    return {
      width: height,
      height: width,
      statusBarHeight: top,
      insets: { left: top, top: right, right: bottom, bottom: left },
    };
  }

  get orientation(): Orientation {
    const { width, height } = this.current;
    return width > height ? 'landscape-primary' : 'portrait-primary';
  }

  lock(orientation: Orientation): void {
    this.state.locked = orientation;
    void (window.screen.orientation as Lockable | undefined)?.lock?.(orientation).catch(() => {
      // Refused: see above.
    });
  }

  unlock(): void {
    this.state.locked = null;
    window.screen.orientation?.unlock?.();
  }

  setFullScreen(on: boolean): void {
    // Both are refused unless the user has just pressed something; the app fills the window anyway.
    const change = on
      ? document.documentElement.requestFullscreen?.()
      : document.fullscreenElement && document.exitFullscreen();
    void Promise.resolve(change).catch(() => {});
  }
}
