import type { Browser, Page } from 'playwright';
import { Client } from '../tests/backend/client';
import { clickQuickly, drag, GUARD } from '../tests/fixtures/pointer';
import { signInPhone } from '../tests/fixtures/signInPhone';
import { median } from './bench';
import { beSlowPhone, openPages, openStore, SLOW_PHONE } from './pages';

declare global {
  interface Window {
    /** To the last press, once all is there. */
    answer?: Answer;
  }
}

const RUNS = 3;

/** In ms after the press. */
interface Answer {
  /** When something new is painted, and the user sees that the press counts. */
  readonly first: number;
  readonly end: number;
}

type Step = (page: Page) => Promise<unknown>;

interface Press {
  readonly name: string;
  /** Leads to the press, and isn't measured. */
  readonly before?: Step;
  readonly press: Step;
  /** What is there in the end: a selector, a text in it, and the name of a mark that the page has set. */
  readonly end: readonly [selector: string, text?: string, mark?: string];
}

/**
 * Notes when the page answers the next press. It looks at every frame from inside: from outside it takes up to half a
 * second of the slow processor.
 */
function awaitPress([selector, text = '', mark]: Press['end']): void {
  performance.clearMarks();
  const pages = (): Document[] => [
    document,
    ...[...document.querySelectorAll('iframe')].flatMap(({ contentDocument }) => contentDocument ?? []),
  ];
  /** Time until the element can be seen, in ms. Browsers go on fading it in while the page is at work. */
  const unseenFor = (element: Element): number => {
    if (!element.checkVisibility({ visibilityProperty: true }) || !element.getClientRects().length) return Infinity;
    let time = 0;
    for (let each: Element | null = element; each; each = each.parentElement) {
      if (Number(getComputedStyle(each).opacity) > 0.3) continue;
      const [fade] = each.getAnimations();
      if (!fade) return Infinity;
      const { delay = 0, duration } = fade.effect!.getTiming(); // it is quick at first
      time = Math.max(time, delay + 0.2 * Number(duration) - Number(fade.currentTime));
    }
    return time;
  };
  const isSeen = (element: Element): boolean => unseenFor(element) <= 0;
  let isThere = false; // a message may be gone before the rest has come
  const isDone = (): boolean => {
    const all = pages();
    isThere ||= all.some((page) =>
      [...page.querySelectorAll(selector)].some((each) => each.textContent.includes(text) && isSeen(each)),
    );
    if (!isThere || (mark && !performance.getEntriesByName(mark).length)) return false;
    if (all.some((page) => page.querySelector('.page-loading'))) return false;
    return all.every((page) => [...page.images].every((image) => image.complete || !isSeen(image)));
  };

  const TELLING = [null, 'class', 'src', 'aria-disabled', 'aria-pressed', 'aria-selected']; // null: another text or element
  const changed = new Set<Element>();
  const observer = new MutationObserver((changes) => {
    for (const { addedNodes, attributeName, oldValue, target, type } of changes) {
      // A resting button, a closing list or a page that takes no more presses is no answer.
      if (attributeName === 'style' ? !oldValue?.includes('display: none') : !TELLING.includes(attributeName)) continue;
      if (type === 'attributes' && target === document.body) continue;
      if (type !== 'childList') changed.add(target instanceof Element ? target : target.parentElement!);
      for (const node of addedNodes) changed.add(node instanceof Element ? node : (target as Element));
    }
  });
  observer.observe(document.body, {
    attributes: true,
    attributeOldValue: true,
    characterData: true,
    childList: true,
    subtree: true,
  });

  delete window.answer;
  let [start, first] = [0, Infinity];
  const look = (): void => {
    const unseen = Math.min(...[...changed].map(unseenFor));
    const isLast = isDone();
    // Once this frame is painted.
    setTimeout(() => {
      const end = performance.now() - start;
      first = Math.min(first, end + Math.max(0, unseen));
      if (!isLast) return void requestAnimationFrame(look);
      observer.disconnect();
      window.answer = { first: Math.min(first, end), end };
    });
  };
  const begin = ({ timeStamp }: Event): void => {
    start = timeStamp;
    changed.clear();
    requestAnimationFrame(look);
  };
  addEventListener('pointerup', begin, { capture: true, once: true });
}

const press =
  (name: string, role: 'button' | 'menuitem' | 'tab' = 'button'): Step =>
  (page) =>
    page.getByRole(role, { name, exact: true }).filter({ visible: true }).last().click();

/** Waits until nothing is being loaded, and buttons take a press again. */
async function rest(page: Page): Promise<void> {
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  await page.waitForTimeout(GUARD);
}

const walk =
  (...steps: readonly Step[]): Step =>
  async (page) => {
    for (const step of steps) {
      await step(page);
      await rest(page);
    }
  };

const fill =
  (label: string, text: string): Step =>
  (page) =>
    page.getByLabel(label, { exact: true }).filter({ visible: true }).last().fill(text);

const closeDialogs: Step = async (page) => {
  for (let i = 0; i < 5 && (await page.locator('[aria-modal]').count()); i++) {
    await page.keyboard.press('Escape');
    await rest(page);
  }
};

// --- the drawing ---

/** In mm on the sketch of the plan "主卧平开窗". */
const FRAME = [9200, 9030] as const;
const SASH = [9120, 9975] as const;
const LIGHT = [9750, 9225] as const;
const PANE = [10050, 9975] as const;
const WIDTH = [9750, 8920] as const;
type Place = readonly [x: number, y: number];

async function toWindow(page: Page, [x, y]: Place): Promise<[number, number]> {
  const view = await page.locator('canvas').first().getAttribute('data-view');
  const [left, top, scale] = view!.split(',').map(Number) as [number, number, number];
  return [left + x * scale, top + y * scale];
}

const point =
  (place: Place, times = 1): Step =>
  async (page) =>
    clickQuickly(page, await toWindow(page, place), { times });

const tool = (list: string, name: string): Step =>
  walk(press(list, 'tab'), (page) => page.locator('.navigator button:visible', { hasText: name }).first().click());

const undo: Step = async (page) => {
  const button = page.locator('.tool[aria-disabled=false]', { hasText: '撤销' });
  while (await button.count()) await walk((shown) => shown.getByRole('button', { name: '撤销' }).click())(page);
};
const EDITED = ['.tool[aria-disabled=false]', '撤销'] as const;
const CHOSEN = ['[role=dialog] [aria-pressed=true]'] as const;

const EDITOR: readonly Press[] = [
  {
    name: 'list of plans',
    before: press('文件'),
    press: press('打开方案', 'menuitem'),
    end: ['[role=dialog] button', '打开方案'],
  },
  {
    name: 'open a plan',
    press: (page) => page.getByRole('row', { name: '主卧平开窗' }).getByRole('button', { name: '打开方案' }).click(),
    end: ['.tool', '验算通过'],
  },
  { name: 'hardware', before: point(SASH), press: press('五金', 'menuitem'), end: CHOSEN },
  {
    name: 'glass',
    before: walk(closeDialogs, point(SASH), press('玻纱', 'menuitem')),
    press: press('内开扇', 'menuitem'),
    end: CHOSEN,
  },
  { name: 'colours', before: walk(closeDialogs, point(FRAME)), press: press('颜色', 'menuitem'), end: CHOSEN },
  {
    name: 'another colour',
    before: (page) => page.locator('[role=dialog] [aria-pressed=false]').first().click(),
    press: press('确定'),
    end: EDITED,
  },
  { name: 'undo', press: press('撤销'), end: ['.tool[aria-disabled=true]', '撤销'] },
  {
    name: 'typed size',
    before: walk(point(WIDTH, 2), ...[...'1600'].map((key) => press(key))),
    press: press('确定'),
    end: EDITED,
  },
  {
    name: 'add a frame',
    before: walk(undo, tool('框梃', '矩形框')),
    press: press('右方'),
    end: EDITED,
  },
  {
    name: 'add a mullion',
    before: walk(undo, tool('框梃', '竖梃')),
    press: async (page) =>
      drag(page.locator('body'), [await toWindow(page, LIGHT), await toWindow(page, [LIGHT[0] + 50, LIGHT[1]])]),
    end: EDITED,
  },
  { name: 'add a sash', before: walk(undo, tool('开扇', '左内开')), press: point(PANE), end: EDITED },
  { name: 'check', press: press('数据验证'), end: ['.tool', '验算通过'] },
  { name: 'save', press: press('保存'), end: ['.prompt', '方案保存成功'] },
  {
    name: 'price',
    before: press('料单报价'),
    press: press('快速报价', 'menuitem'),
    end: ['[role=dialog]', '总结算金额'],
  },
  {
    name: 'cut list',
    before: walk(closeDialogs, press('料单报价')),
    press: press('快速算料', 'menuitem'),
    end: ['[role=dialog]', '型材'],
  },
  { name: 'from above', before: closeDialogs, press: press('示意图'), end: ['[role=dialog] [alt=俯视图]'] },
  { name: 'its drawing', press: press('大样图', 'tab'), end: ['[role=dialog] [alt=大样图]'] },
  { name: '3D', before: closeDialogs, press: press('3D'), end: ['[aria-label=三维视图]', '', 'model-shown'] },
  { name: 'publish', press: press('发布'), end: ['[aria-label=模型分享二维码]'] },
  {
    name: 'print',
    before: walk(press('继续设计'), press('返回'), press('打印')),
    press: press('报价单', 'menuitem'),
    end: ['.total', '合计'],
  },
  {
    name: 'save as',
    before: walk(press('← 返回'), press('文件'), press('复制方案', 'menuitem'), fill('顾客姓名', '何'), (page) =>
      page.getByRole('option', { name: '何婉清' }).click(),
    ),
    press: press('保存'),
    end: ['.prompt', '方案保存成功'],
  },
  { name: 'order form', press: press('下单'), end: ['[role=dialog]', '顾客姓名'] },
  { name: 'order', press: press('确定下单'), end: ['.prompt', '下单成功'] },
];

const goTo =
  (place: string): Step =>
  (page) =>
    page.evaluate((hash) => void (location.hash = hash), `#/pages/${place}`);

const PHONE: readonly Press[] = [
  {
    name: 'sign in',
    before: (page) => signInPhone(page, 'demo', { isSent: false }),
    press: press('登 录'),
    end: ['button', '门店订单'],
  },
  { name: 'list of orders', press: press('门店订单'), end: ['article'] },
  {
    name: 'an order',
    press: (page) => page.locator('article').getByRole('link').first().click(),
    end: ['button', '添加子订单'],
  },
  { name: 'back', press: press('返回'), end: ['article'] },
  { name: 'new intention', press: press('新增意向单'), end: ['button', '选择顾客'] },
  {
    name: 'save it',
    before: walk(
      press('选择顾客'),
      (page) => page.getByPlaceholder('顾客姓名或顾客手机').fill('13000000105'),
      press('搜索'),
      (page) => page.getByRole('button', { name: '郑嘉怡' }).click(),
    ),
    press: press('确定'),
    end: ['.van-toast', '意向单创建成功'],
  },
  { name: 'customers', before: goTo('home/home'), press: press('顾客管理'), end: ['article'] },
  { name: 'list of plans', before: goTo('home/home'), press: press('草稿箱'), end: ['article'] },
  {
    name: 'place an order',
    before: walk(
      goTo('orderDetailKX/baseDetailKX?type=plan&id=5006'),
      (page) => page.getByRole('checkbox', { name: '下单' }).first().click(),
      press('一键下单'),
      press('查询'),
      (page) => page.getByPlaceholder('顾客姓名或顾客手机').fill('郑嘉怡'),
      press('搜索'),
      (page) => page.getByRole('button', { name: '郑嘉怡' }).click(),
      (page) => page.getByLabel('订单类型').click(),
      press('确认'),
    ),
    press: press('确定'),
    end: ['.van-toast', '下单成功'],
  },
  { name: 'open the editor', before: goTo('home/home'), press: press('门窗定制'), end: ['button', '新方案'] },
];

interface Walk {
  readonly name: string;
  readonly address: string;
  readonly screen: { readonly width: number; readonly height: number };
  readonly isSignedIn?: true;
  readonly presses: readonly Press[];
}

const WALKS: readonly Walk[] = [
  {
    name: 'editor',
    address: 'static/edit/index.html?store_id=125&plan_id=5002#/home',
    screen: { width: 1280, height: 800 },
    isSignedIn: true,
    presses: EDITOR,
  },
  { name: 'phone app', address: '', screen: { width: 390, height: 844 }, presses: PHONE },
];

/** Makes the walk with pages that were opened a moment ago. @returns the answers to its presses */
async function take(browser: Browser, site: string, key: string, isSlow: boolean, walk: Walk): Promise<Answer[]> {
  const context = await browser.newContext({ viewport: walk.screen, locale: 'zh-CN' });
  await context.addInitScript('globalThis.__name = (given) => given'); // the compiler calls it in inner functions
  if (walk.isSignedIn) await context.addInitScript((session) => localStorage.setItem('key', session), key);
  const page = await context.newPage();
  await page.goto(site + walk.address);
  await page.getByRole('button').first().waitFor();
  await rest(page);
  if (isSlow) await beSlowPhone(await context.newCDPSession(page));
  const answers: Answer[] = [];
  for (const { before, end, name, press: start } of walk.presses) {
    try {
      await before?.(page);
      await rest(page);
      await page.evaluate(awaitPress, end);
      await start(page);
      await page.waitForFunction(() => window.answer);
      answers.push((await page.evaluate(() => window.answer))!);
      await rest(page);
    } catch (error) {
      throw new Error(`No answer to "${name}"`, { cause: error });
    }
  }
  await context.close();
  return answers;
}

/** @returns the answers in a store where nobody has made the walk before */
async function takeAnew(browser: Browser, isSlow: boolean, walk: Walk): Promise<Answer[]> {
  const store = await openStore();
  const { key } = await new Client(store.url).signIn('demo');
  const answers = await take(browser, store.url, key, isSlow, walk);
  await store.close();
  return answers;
}

const { browser, close } = await openPages();
try {
  console.log(`In ms until a press is answered, and until all is there; slow: ${SLOW_PHONE}`);
  for (const walk of WALKS) {
    const times: string[][] = [];
    for (const isSlow of [true, false]) {
      const runs: Answer[][] = [];
      for (let i = 0; i < RUNS; i++) runs.push(await takeAnew(browser, isSlow, walk));
      for (const part of ['first', 'end'] as const)
        times.push(walk.presses.map((_press, i) => median(runs.map((run) => run[i]![part])).toFixed(0)));
    }
    console.log(
      `\n${[walk.name.padEnd(20), ...['slow', 'end', 'fast', 'end'].map((title) => title.padStart(7))].join('')}`,
    );
    walk.presses.forEach(({ name }, i) =>
      console.log([name.padEnd(20), ...times.map((column) => column[i]!.padStart(7))].join('')),
    );
  }
} finally {
  await close();
}
