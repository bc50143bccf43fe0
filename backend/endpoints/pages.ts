import type { Endpoint, Endpoints } from '../calls/Endpoint';
import { agreementPage } from '../pages/agreements';
import { html, refusalPage } from '../pages/html';
import { printByPath, printByQuery, printShared, SHARED } from '../pages/print/printPage';
import { SHARED_SHOWCASE, sharedShowcase, showcasePage } from '../pages/showcase';

/** Pages that the editor leaves to when it runs for a store's own server. They belong to that server's office. */
const office = (title: string): Endpoint => ({
  page: true,
  open: true,
  answer: () => refusalPage(title, 200, html`<a class="button first" href="/static/edit/index.html">返回设计</a>`),
});

/** Pages that open in a window or a web view of their own. The field "path" is the rest of the path behind the name. */
export const PAGES: Endpoints = {
  'appshare/home': { page: true, answer: showcasePage },
  [SHARED_SHOWCASE]: { page: true, open: true, answer: sharedShowcase },
  'demo/reportJsp/showReport.jsp': { page: true, answer: printByQuery },
  'handle/print': { page: true, answer: printByPath },
  'prodesign/info': office('样窗列表'),
  'Order/newolist': office('新订单'),
  'Order/cslist': office('初审订单'),
  'Order/cwlist': office('财务审核订单'),
  update_app1: { page: true, open: true, answer: agreementPage },
  [SHARED]: { page: true, open: true, answer: printShared },
};
