import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { dropOldDrafts } from '@shared/drafts/dropOldDrafts';
import { ignoreKeys } from '@shared/page/ignoreKeys';
import { NOTHING } from '@shared/page/NOTHING';
import { createPinia } from 'pinia';
import { createApp } from 'vue';
import 'vant/lib/index.css';
import '@shared/page/tokens.css';
import './phone.css';
import { onReplaced } from '@phone/settings/newVersion';
import AppRoot from './AppRoot.vue';
import { buildConfig } from './comm/buildConfig';
import errLog from './comm/errLog';
import { isOwnHost } from './comm/requests/isOwnHost';
import { launch } from './launch';
import { ENTRY } from './pages/PAGES';
import { BrowserPhone } from './platform/BrowserPhone';
import { setPhone } from './platform/Phone';

StorageUtil.keepAccount();
ignoreKeys();
const { Appid: id, app_name: name } = buildConfig;
const phone = new BrowserPhone({ id, name, version: '1.0.0', bundleVersion: '1.0.75' }, ENTRY, isOwnHost);
setPhone(phone);
phone.start();
StorageUtil.tell = (text) => phone.toast(text);
void quietMoment().then(dropOldDrafts);
// Until then pictures of lists have a quiet ground, which stays where one can't be had.
const onPicture = ({ target, type }: Event): void => {
  if (!(target instanceof HTMLImageElement) || target.loading !== 'lazy') return;
  if (type === 'error') target.src = NOTHING;
  else target.toggleAttribute('data-loaded', target.src !== NOTHING);
};
for (const type of ['load', 'error']) document.addEventListener(type, onPicture, true);
createApp(AppRoot).use(createPinia()).use(errLog).mount('#app');
onReplaced(async () => {
  if (await phone.ask({ title: '提示', content: '系统已更新到新版本，请重新加载后继续。' })) phone.restart();
});
launch();
