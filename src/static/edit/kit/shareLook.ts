import { provideGlobalConfig } from 'element-plus';
import zhCn from 'element-plus/es/locale/lang/zh-cn';
import type { App } from 'vue';

const dressed = new WeakSet<App>();

/** All fields and lists of a page are of one size, and speak the user's language. */
export function shareLook(app: App): void {
  if (dressed.has(app)) return;
  dressed.add(app);
  provideGlobalConfig({ locale: zhCn, size: 'large' }, app, true);
}
