import { until } from '@tests/fixtures/until';
import { expect, test, vi } from 'vitest';
import { HomeModel } from '@phone/pages/home/HomeModel';
import { useStore } from '@phone/store';
import { startPhone } from '../startPhone';

const session = { key: 'k1', erpHost: 'https://shop.example/', comHost: 'https://shop.example/', distribution_id: '7' };
const member = (is_allowapp: string) => ({ code: 200, datas: { member_info: { is_allowapp, distribution_id: '9' } } });
const replies = {
  'setprint_setting/getone': { code: 200, datas: { dit_ad1: 'a.jpg', dit_ad2: '', dit_ad3: 'c.jpg', dit_ad4: '' } },
  'stores/getStoreOne': {
    code: '200',
    datas: { parent_id: '99', area_info: '东岚省 岚城市 湖东区', store_name: '演示店' },
  },
  'index/currentUser': { is_clerk: '1', name: '张三' },
  'center/setcenter': { code: 200, datas: { userid: '7' } },
  'app=member_index': member('1'),
};

test('the other pages find what they need', async () => {
  const phone = startPhone(replies, session);
  const model = new HomeModel();
  model.onLoad();
  model.onShow();
  await until(() => expect(phone.storage.getItem('distribution_id')).toBe('9'));
  expect(['fromsid', 'area_info'].map((key) => phone.storage.getItem(key))).toEqual(['99', '东岚省 岚城市 湖东区']);
  expect(useStore()).toMatchObject({
    storeInfo: { store_name: '演示店' },
    currentStore: { name: '张三' },
    currentUser: { userid: '7' },
  });
  expect(model.bgImgs).toEqual(['https://shop.example/a.jpg', 'https://shop.example/c.jpg']);
  expect(phone.screen.locked).toBe('portrait-primary');
});

test('what comes late for a member who has signed out says nothing of the next one', async () => {
  const waiting: (() => void)[] = [];
  const late = (reply: object) => () => new Promise((resolve) => waiting.push(() => resolve(reply)));
  const answers = Object.entries({
    ...replies,
    'index/currentUser': { clerk_id: '8' },
    'app=member_index': member('0'),
  });
  const stored = { ...session, store_id: '125', clerk_id: '8' };
  const phone = startPhone(Object.fromEntries(answers.map(([part, reply]) => [part, late(reply)])), stored);
  const model = new HomeModel();
  model.onLoad();
  model.onShow();
  for (const [key, text] of Object.entries({ key: 'k2', clerk_id: '9' })) phone.storage.setItem(key, text);
  for (const answer of waiting) answer();
  await new Promise((resolve) => setTimeout(resolve));
  const { bg_imgs, currentStore, currentUser, storeInfo } = useStore();
  expect([waiting.length, phone.storage.getItem('clerk_id'), phone.storage.getItem('area_info')]).toEqual([
    5,
    '9',
    null,
  ]);
  expect([bg_imgs, currentStore, currentUser, storeInfo, phone.questions]).toEqual([[], {}, {}, {}, []]);
});

test.each([
  [{ is_clerk: '1' }, true],
  [{ is_clerk: '2', is_f_order: '2' }, true],
  [{ is_clerk: '2', is_f_order: '1' }, false],
  [{ is_clerk: '', is_f_order: '2' }, false],
])('%o sees factory orders: %s', (currentStore, isSeen) => {
  startPhone();
  const model = new HomeModel();
  useStore().setCurrentStore(currentStore);
  expect(model.menu_item).toHaveLength(1);
  expect(model.menu_item[0]!.some(({ text }) => text === '工厂订单')).toBe(isSeen);
});

// The sign-in page leads whoever has a key back to the home page.
test.each([
  ['half a session', { key: 'k1' }, replies],
  ['an account without the right', session, { ...replies, 'app=member_index': member('0') }],
])('%s ends at the sign-in page, not in a circle', async (_what, stored, answers) => {
  const phone = startPhone(answers, stored);
  new HomeModel().onShow();
  await until(() => expect(phone.pages.top!.route).toBe('pages/login/loginKX'));
  expect(phone.storage.getItem('key')).toBe('');
});

test('the editor opens once, however often it is pressed', () => {
  vi.useFakeTimers();
  const phone = startPhone(replies, { ...session, plan_id: '5' });
  const model = new HomeModel();
  const item = model.menu_item[0]!.find(({ text }) => text === '门窗定制')!;
  model.toPage(item);
  model.toPage(item);
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(phone.pages.opened.map(({ route }) => route)).toEqual(['pages/home/home', 'pages/index/index']);
  expect(['fresh', 'plan_id', 'orderid'].map((key) => phone.storage.getItem(key))).toEqual(['1', '', '']);
  expect(phone.screen.locked).toBe('landscape-primary');
});
