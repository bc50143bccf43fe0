import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Boot } from '@edit/framework/session/Boot';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { CityTreeCache } from '@edit/server/http/CityTreeCache';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { onReplaced } from '@phone/settings/newVersion';
import { dropOldDrafts } from '@shared/drafts/dropOldDrafts';
import { ignoreKeys } from '@shared/page/ignoreKeys';
import { createPinia } from 'pinia';
import { createApp } from 'vue';
import '@shared/page/tokens.css';
import './shell/page.css';
import { createPages } from './shell/createPages';
import { installDirectives } from './shell/directives';
import EditorApp from './shell/EditorApp.vue';
import { ErrorReport } from './shell/ErrorReport';
import { bringsAccount, keepsAccount } from './shell/leaving/keepsAccount';
import { tellNewVersion } from './shell/leaving/tellNewVersion';
import { joinApp } from './shell/joinApp';
import { PhoneStart } from './shell/PhoneStart';
import { SETUP } from './shell/pages/SETUP';
import { followWindow } from './shell/rem';
import { urlCache } from './shell/urlCache';

ErrorReport.subscribe();
StorageUtil.keepAccount();
ignoreKeys();
StorageUtil.tell = CVPrompt.show;
void quietMoment().then(dropOldDrafts);
onReplaced(tellNewVersion);
joinApp(); // the next step reads what the phone app has stored
if (bringsAccount()) {
  void keepsAccount().then((keeps) => {
    const { hash, pathname } = window.location;
    if (keeps) window.history.replaceState(null, '', pathname + hash); // the rest of the address is about the other one
    start();
  });
} else start();

function start(): void {
  Boot.start(); // first: all else asks for what it finds
  // A design view that opens in a page of its own has just read what to open, and needn't load again for it.
  if (window.location.hash.startsWith('#/home')) StorageUtil.local.removeItem('fresh');
  followWindow();

  const app = createApp(EditorApp).use(createPinia());
  app.use(createPages(app));
  installDirectives(app);
  // The editor itself is loaded by the first page that needs it.
  app.provide(SETUP, async () => (await import('./setup')).setup());
  app.mount('#app');

  // Nothing on the first screen waits for these.
  void CityTreeCache.getAll();
  void ResponseCacheDB.instance.init(Number(Boot.getQueryString('clear')) === 1);
  void urlCache.instance.init();
  PhoneStart.run();
}
