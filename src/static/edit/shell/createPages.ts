import { flashvars } from '@edit/framework/session/flashvars';
import { fetchPart } from '@edit/kit/fetchPart';
import type { App, Component } from 'vue';
import { createRouter, createWebHashHistory, type Router, START_LOCATION } from 'vue-router';

/** Pages that stay as they were left, by the name of their component. */
export const KEPT = ['welcomePage', 'Home'];

/** The pages by their hash, each fetched when it is first visited. The router keeps the address as it finds it now. */
export function createPages(app: App): Router {
  const page = (load: Parameters<typeof fetchPart<Component>>[1]) => () => fetchPart(app, load);
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/', redirect: '/login' },
      { path: '/welcomePage', name: 'welcomePage', component: page(() => import('./pages/welcomePage.vue')) },
      { path: '/windoorPlan', name: 'windoorPlan', component: page(() => import('./pages/windoorPlan.vue')) },
      { path: '/home', name: 'Home', component: () => import('./pages/Home.vue') },
      { path: '/login', name: 'Login', component: page(() => import('./pages/Login.vue')) },
      { path: '/loading', name: 'Loading', component: () => import('./pages/Loading.vue') },
      { path: '/:path(.*)*', component: () => import('./pages/NotFoundPage.vue') },
    ],
  });

  // Without a session every page leads to sign-in. Only unknown addresses don't, when a link of the sign-in page leads
  // there: their page shows nobody's data.
  router.beforeEach(({ name, path }, from) => {
    if (flashvars.key || name === 'Login') return true;
    const isUnknown = name === undefined && (from !== START_LOCATION || path.includes('/demo'));
    return isUnknown || '/login';
  });
  return router;
}
