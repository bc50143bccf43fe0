import { type App, nextTick } from 'vue';
import { phone } from '@phone/platform/Phone';

declare module 'vue' {
  interface ComponentCustomProperties {
    $throw: (error: unknown) => void;
  }
}

/** Notes an error with the page where it happened. */
export function report(error: unknown): void {
  const route = phone.pages.top?.route ?? '';
  void nextTick(() => {
    console.error('error', error);
    console.error('route', route);
  });
}

export default {
  install(app: App): void {
    app.config.globalProperties.$throw = report;
    app.config.errorHandler = report;
  },
};
