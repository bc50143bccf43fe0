import { shareReports } from '@phone/comm/shareReports';
import { postMessage } from '@phone/platform/hostedPage';
import '@shared/page/tokens.css';

/** One page as the report server makes them, to try the sharing of its exports. */
const REPORT = `${window.location.origin}/demo/reportServlet?cachedId=1&t_i_m_e=1`;

const frame = (id: string): HTMLIFrameElement => document.querySelector(`#${id}`)!;
const point = (id: string, action: number, more = ''): void => {
  frame(id).src = `${REPORT}&action=${action}${more}`;
};
const save = (action: number, more?: string): void => point('report1_saveAs_frame', action, more);
const print = (action: number, more?: string): void => point('report1_printIFrame', action, more);
const ask = (kind: string): void => void window.open(`${REPORT}&dialog=${kind}`, '_blank', 'width=400,height=300');

const functions: Readonly<Record<string, (value?: string) => unknown>> = {
  report1_getCurrPage: () => 1,
  report1_getTotalPage: () => 1,
  report1_saveAsExcel: () => ask('excel'),
  report1_saveAsPdf: () => ask('pdf'),
  report1_saveAsExcel2: (value = '') => save(3, value),
  report1_saveAsPdf2: (value = '') => save(6, value),
  report1_saveAsWord: () => save(7),
  report1_saveAsMht: () => save(111),
  report1_save2server: (value = '') => save(31, `&class=${value}`),
  report1_saveAsText: () => save(18, '&columnSeparator=%09&lineSeparator=%0A'),
  report1_print: () => print(2),
  report1_flashPrint: () => window.open(`${REPORT}&action=41`, '_blank', 'width=1080,height=640'),
  report1_directFlashPrint: () => print(41, '&needSelectPrinter=no'),
};
const page = Object.assign(window as unknown as Record<string, () => void> & Window, functions);

const app = document.querySelector('#app')!;
for (const name of Object.keys(functions)) {
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: name });
  // Looked up when it is pressed: by then the sharing has been added.
  button.addEventListener('click', () => page[name]!());
  app.append(button);
}

shareReports(page, (href) => postMessage({ action: 'share', param: { title: '分享打印表单', href } }));
