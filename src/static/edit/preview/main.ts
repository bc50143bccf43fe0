import { createPinia } from 'pinia';
import { createApp } from 'vue';
import '../../../tokens.css';
import './page.css';
import home from './views/home.vue';

createApp(home).use(createPinia()).mount('#app');
