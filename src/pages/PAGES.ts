import { quietMoment } from '@edit/framework/utils/quietMoment';
import type { Component } from 'vue';

interface Page {
  /** The system's own views draw the page; otherwise it is a web view, which shows another page. */
  readonly isNVue?: true;
  /** The back key leaves the app there. */
  readonly isQuit?: true;
}

const native: Page = { isNVue: true };
const web: Page = {};

/** Every page by its route, the first one shown first. The file of a page is its route with ".vue". */
export const PAGES: Readonly<Record<string, Page>> = {
  'pages/login/loginKX': { isNVue: true, isQuit: true },
  'pages/home/home': native,
  'pages/file/file': native,
  'pages/index/index': web,
  'pages/web-print/web-print': native,
  'pages/vue2/vue2': web,
  'pages/orderDetail/orderDetail': native,
  'pages/scanWin/scanWin': native,
  'pages/web/web': native,
  'pages/webKX/webKX': native,
  'pages/user/user': native,
  'pages/user/userKX': native,
  'pages/orderCenter/orderCenter': native,
  'pages/orderWant/orderWant': native,
  'pages/orderFactory/orderFactory': native,
  'pages/localPlan/localPlan': native,
  'pages/servePlan/servePlan': native,
  'pages/servePlanKX/servePlanKX': native,
  'pages/web-nvue/web-nvue': native,
  'pages/web-preview/web-preview': web,
  'pages/web-vue/web-vue': web,
  'pages/win/win': web,
  'pages/model/model': native,
  'pages/cache/cache': native,
  'pages/sql/sql': native,
  'pages/orderWantKX/orderWantKX': native,
  'pages/orderDetailKX/orderDetailKX': native,
  'pages/redisLogs/redisLogs': native,
  'pages/customKX/customKX': native,
  'pages/orderDetailKX/baseDetailKX': native,
  'pages/orderCenter/orderCenterKX': native,
  'pages/orderFactory/orderFactoryKX': native,
  'pages/errorPage/error': native,
};

export const ENTRY = Object.keys(PAGES)[0]!;

const views = import.meta.glob<{ default: Component }>('./*/*.vue');

/** Each page is loaded when it is first opened. */
export async function loadPage(route: string): Promise<Component> {
  const load = route in PAGES ? views[`.${route.slice('pages'.length)}.vue`] : undefined;
  if (!load) throw new Error('页面不存在');
  return (await load()).default;
}

/** Loads pages before they are opened, as soon as the app has nothing else to do. */
export async function fetchPages(routes: readonly string[]): Promise<void> {
  for (const route of routes) {
    await quietMoment();
    await loadPage(route).catch(() => {}); // the user is told when they open it
  }
}
