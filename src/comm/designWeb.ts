import { phone } from '@phone/platform/Phone';
import { saveData } from './tooler';

const EDITOR = 'pages/index/index';

/** Until the screen has turned, in ms. */
const TURN = 300;

/** Opens the editor with what the hand-over keys say. The caller has turned the screen. */
export function openDesign(product: unknown = null, mode = ''): void {
  saveData('curProduce', mode === 'model' ? JSON.stringify(product) : '');
  if (phone.pages.top?.route !== EDITOR) phone.pages.open(EDITOR);
}

export function closeDesign(): void {
  phone.pages.back();
}

interface Start {
  readonly orderid?: string;
  readonly plan_id?: string;
  readonly sys_id?: string;
  readonly brand_id?: string;
  readonly pro_id?: string;
  /** A plan whose group the new one joins. */
  readonly group_id?: string;
}

/** Empties what an earlier opening has left behind when it was given up. */
const NOTHING: Required<Start> = {
  orderid: '',
  plan_id: '',
  sys_id: '',
  brand_id: '',
  pro_id: '',
  group_id: '',
};

let isOpening = false;

/** Goes back to the editor below that has the plan open, maybe with unsaved changes. False when there is none. */
function returnTo(plan = ''): boolean {
  const { opened } = phone.pages;
  const place = opened.findIndex(({ options, route }) => route === EDITOR && options.plan_id === String(plan));
  if (!plan || place < 0) return false;
  phone.pages.back(opened.length - 1 - place);
  return true;
}

/**
 * Opens the editor: hands over what to open, turns the screen, and opens the page. A second press meanwhile is ignored,
 * since the first opening uses up what is handed over. If the user leaves the page meanwhile, nothing is opened.
 */
export function startDesign(start: Start = {}, { product = null as unknown, mode = '' } = {}): void {
  if (isOpening || returnTo(start.plan_id)) return;
  isOpening = true;
  const { top } = phone.pages;
  for (const [key, value] of Object.entries({ fresh: 1, ...NOTHING, ...start })) saveData(key, value);
  phone.screen.unlock();
  phone.screen.lock('landscape-primary');
  setTimeout(() => {
    isOpening = false;
    if (phone.pages.top === top) openDesign(product, mode);
  }, TURN);
}
