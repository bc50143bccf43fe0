import { onReplaced } from '@phone/settings/newVersion';
import { createPinia, setActivePinia } from 'pinia';
import { createApp } from 'vue';
import '@shared/page/tokens.css';
import { PreviewData } from './data/PreviewData';
import { leave } from './leave';
import './page.css';
import { usePreviewStore } from './previewStore';
import { getQueryString } from './query';
import { ModelFile } from './stage/ModelFile';
import home from './views/home.vue';

/** In milliseconds: a server that answers later is waited for on the stage. */
const PATIENCE = 250;

onReplaced(() => window.location.reload());
const pinia = createPinia();
setActivePinia(pinia);
await PreviewData.init();

const url = usePreviewStore().current.url || getQueryString('url');
if (!url) await leave(); // a link that was cut off on its way
// Building the stage keeps the page busy, so the model is on its way before that begins.
await Promise.race([ModelFile.prepare(url), new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
createApp(home).use(pinia).mount('#app');
