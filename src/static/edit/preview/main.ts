import { createPinia, setActivePinia } from 'pinia';
import { createApp } from 'vue';
import '../../../tokens.css';
import './page.css';
import { PreviewData } from './data/PreviewData';
import home from './views/home.vue';

const pinia = createPinia();
setActivePinia(pinia);
await PreviewData.init();
createApp(home).use(pinia).mount('#app');
