/*
 * Runs a real backend and checks what it serves over plain HTTP: printed quotes and workshop
 * sheets, update files of the phone app, the agreements, the page for a wrong address and the
 * framing policy. One backend is shared by the tests; each test starts with a reset and a new
 * sign-in. The sheet tests save plans or orders through the signed-in client, then fetch the page
 * with its key in the query and match the HTML as text. The last test starts backends of its own,
 * because the hosts it checks are given at startup.
 */
import { unzipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { buildDemoStore } from '../../backend/demo/DemoStore';
import { type RunningBackend, startBackend } from '../../backend/server';
import { base64, Client, planFields, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

/**
 * Drives the backend's test controls, such as its clock and its releases. The reply isn't checked
 * here, and fetch doesn't reject on an error status, so a refused control shows only in the
 * expectations that follow.
 */
const control = (path: string, body?: object) =>
  fetch(`${backend.url}__test/${path}`, { method: 'POST', body: body && JSON.stringify(body) });

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
// The order counts: signing in after the reset means that the key in owner was issued by the
// backend in its fresh state.
beforeEach(async () => {
  await control('reset');
  owner = await new Client(backend.url).signIn('demo');
});

/**
 * Paths go without a leading slash, since backend.url already ends with one. The status comes back
 * beside the text so that a test can expect a refusal instead of an exception.
 */
const read = async (path: string): Promise<[number, string]> => {
  const reply = await fetch(backend.url + path);
  return [reply.status, await reply.text()];
};

describe('printed sheets', () => {
  // The amounts add up: 740 × 1.8 = 1332, and 1332 + 585.4 = 1917.4. The second item has an amount
  // only, as a flat charge has neither unit price nor count.
  const SHEET = {
    amount: 1917.4,
    items: [
      { label: '门窗基价', univalent: 740, count: 1.8, amount: 1332 },
      { label: '安装', univalent: null, count: null, amount: 585.4 },
    ],
  };
  let planid: string;

  // Vitest runs this after the outer beforeEach, so owner is signed in by now. Every test in this
  // group therefore finds one plan already in the store.
  beforeEach(async () => {
    const sheet = base64(JSON.stringify(SHEET));
    // The customer's name carries markup on purpose: the first test expects it escaped in the
    // page.
    const more = { priceJSON: sheet, customername: '<b>李</b>', color_name: '深空灰-深空灰' };
    ({ planid } = (await owner.call('platform userplan/create', planFields('客厅', more))).datas);
  });

  test('a plan with its prices, as plain text', async () => {
    // The name in the path chooses what is printed: with "-plan" at its end the number is a
    // plan's, without it an order's.
    const [status, text] = await read(`handle/print/BJD-${planid}-plan?getkey=${owner.key}`);
    expect(status).toBe(200);
    // The amount in the price sheet is for one window. The plan counts two, so the total is
    // 1917.40 × 2 = 3834.80.
    for (const part of ['报价单', '门窗基价', '1,332.00', '￥1,917.40 × 2', '￥3,834.80', '&lt;b&gt;李&lt;/b&gt;'])
      expect(text).toContain(part);
    // A null unit price and a null count must give empty cells, not a zero or the word "null".
    expect(text).toMatch(/安装<\/td>\s*<td class="number"><\/td>\s*<td class="number"><\/td>/);
    // The page may be handed to a customer, so the key of the session that opened it must not be
    // anywhere in it.
    expect(text).not.toContain(owner.key);
  });

  test('what costs the same is one line, and a plan without a name is called by its product', async () => {
    // Lines merge when label and unit price agree: 玻璃 at 210 becomes 0.5 + 0.25 = 0.75 for 105 +
    // 52.5 = 157.50, while 玻璃 at 60 stays a line of its own. The two flat charges for 安装 become
    // 150. For 开启扇 360 × 1 isn't 300, so its unit price is left out rather than printed beside an
    // amount that contradicts it.
    const lines = [
      ['玻璃', 210, 0.5, 105],
      ['玻璃', 210, 0.25, 52.5],
      ['安装', null, null, 100],
      ['玻璃', 60, 1, 60],
      ['安装', null, null, 50],
      ['开启扇', 360, 1, 300], // the shop has set the amount by hand
    ] as const;
    const items = lines.map(([label, univalent, count, amount]) => ({ label, univalent, count, amount }));
    const priceJSON = base64(JSON.stringify({ items, amountRule: 2 }));
    const more = { priceJSON, price: 667.5, sys_name: 'LA70', pro_name: '平开窗' };
    const { datas } = await owner.call('platform userplan/create', planFields('新建方案112016-2', more));
    const [, text] = await read(`handle/print/BJD-${datas.planid}-plan?getkey=${owner.key}`);
    // The s flag lets a row span several lines of HTML. Tags turn into spaces before the split, so
    // an empty cell leaves no entry: a flat charge comes out as label and amount alone.
    const rows = text.match(/<tr>.*?<\/tr>/gs)!.map((row) =>
      row
        .replace(/<[^>]+>/g, ' ')
        .trim()
        .split(/\s+/),
    );
    expect(rows.slice(1)).toEqual([
      ['玻璃', '210', '0.75', '157.50'],
      ['玻璃', '60', '1', '60.00'],
      ['安装', '150.00'],
      ['开启扇', '1', '300.00'],
    ]);
    expect(text).toContain('金额已抹零');
    expect(text).not.toContain('新建方案');
    // The product's name stands in for the default plan name, and has to appear once, not a second
    // time as a detail of the window.
    expect(text.match(/LA70 平开窗/g)).toHaveLength(1);
  });

  test('an order, by either server’s address', async () => {
    const region = { province_id: '10', city_id: '101', area_id: '10101' };
    // The address begins with the district that area_id names as well. The sheet is expected to
    // print 湖东区 just once.
    const place = { ...region, community_name: '云栖雅苑', address: '湖东区 西湖路 88 号' };
    const fields = { id: planid, buyer_name: '周雅琴', order_type: 1, user_add_time: '2026-12-24', ...place };
    await owner.call('platform orders/batchOrder', fields);
    const { order_id: id, order_sn } = (await owner.call('platform orders/list')).datas.list[0];
    // One query fits both addresses: the first takes the order's number from its path, the second
    // from id. Other tests send ids=plan along with a plan's number to get a plan from the second
    // address.
    const query = `getkey=${owner.key}&id=${id}&ids=`;
    // In the pattern [^]* also runs across line breaks, so the order number, buyer, date and
    // address must come in this sequence, with anything between them.
    for (const path of [`handle/print/BJD-${id}?`, 'demo/reportJsp/showReport.jsp?rpx=xld.rpx&urls=&'])
      expect(await read(path + query)).toEqual([
        200,
        expect.stringMatching(`${order_sn}[^]*周雅琴[^]*2026/12/24[^]*>东岚省 岚城市 湖东区 云栖雅苑 西湖路 88 号<`),
      ]);

    // A plan that was changed since isn't what was ordered until its line has been told.
    const items = [{ label: '门窗基价', univalent: 740, count: 2.88, amount: 2131.2 }];
    // The wider window is priced to match: 2.4 × 1.2 = 2.88 square metres, and 740 × 2.88 =
    // 2131.2. Passing planid changes the ordered plan instead of adding another.
    const more = { length: 2400, price: 2131.2, priceJSON: base64(JSON.stringify({ items })) };
    await owner.call('platform userplan/create', planFields('客厅', { planid, ...more }));
    const changed = (await read(`handle/print/BJD-${id}?getkey=${owner.key}`))[1];
    // The order goes on showing the size and price it was placed with, and adds a warning that
    // names the new size.
    expect(changed).toContain('1500 × 1200 mm');
    expect(changed).toContain('图纸已改为 2400 × 1200 mm，与订单不一致');
    expect(changed).toContain('￥1,917.40');
    // The plan's price lines now belong to the 2400 mm window and would not add up to the ordered
    // 1917.40, so they are left off.
    expect(changed).not.toContain('门窗基价');

    expect(changed).not.toContain('更新');
    // Saving the plan alone didn't mark the order as updated. The clock moves on by 3600 seconds
    // so that the edit of the line is clearly later than the order itself.
    await control('clock', { add: 3600 });
    const line = (await owner.call('platform orders/getone', { id })).datas.extend_order_goods[0];
    await owner.call('platform orders/goodsremark', { editid: line.rec_id, user_color: '奶白', install: '二楼' });
    expect((await read(`handle/print/BJD-${id}?getkey=${owner.key}`))[1]).toMatch(/更新<[^]*奶白<[^]*二楼/);
    // Its bars are in the store under the catalog's colour.
    expect((await read(`demo/reportJsp/showReport.jsp?rpx=xld.rpx&${query}`))[1]).toContain('奶白（深空灰）');

    // A key that is valid but belongs to another store must not open the order.
    const neighbour = await new Client(backend.url).signIn('neighbour');
    expect((await read(`handle/print/BJD-${id}?getkey=${neighbour.key}`))[0]).toBe(400);
  });

  test('a quote with one window less than the last one says when that was changed', async () => {
    const { datas } = await owner.call('platform userplan/create', planFields('主卧'));
    // Two plan numbers joined by a comma make one order with two lines, which is why the list
    // below is read for a single order.
    await owner.call('platform orders/batchOrder', {
      id: `${planid},${datas.planid}`,
      buyer_name: '周雅琴',
      order_type: 1,
    });
    const [{ extend_order_goods: lines, order_id: id }] = (await owner.call('platform orders/list')).datas.list;
    await control('clock', { add: 3600 });
    await owner.call('platform orders/delete_goods', { id: lines[1].rec_id });
    const [, text] = await read(`handle/print/BJD-${id}?getkey=${owner.key}`);
    // One heading is left for the one remaining window. The update mark has to come from the
    // deletion, because the line that stayed wasn't touched.
    expect([text.match(/<h2/g)?.length, text.includes('更新<')]).toEqual([1, true]);
  });

  test('the workshop reads of each line just its own frames, with casing and handles', async () => {
    const plan = buildDemoStore().plans.find(({ id }) => id === '5009')!;
    // Parts and resources are taken out of the drawing so that they can be put back below,
    // resources with other texts.
    const { parts, resources, ...drawing } = JSON.parse(plan.scheme) as Record<string, unknown> & {
      parts: { code: string; id: string }[];
      resources: object;
    };
    // The position decides whose note it is: the first text lies on the first frame, the second on
    // the middle one, and the third is expected on all three sheets. The second also holds markup
    // and a line break, which should come out escaped and as a space.
    const texts = [
      { label: '带防盗网', x: 9300, y: 9700 },
      { label: '<i>磨砂\n玻璃', x: 10_600, y: 9700 },
      { label: '楼上有空调', x: 10_600, y: 8500 },
    ];
    const holeWidth = 600; // as in a part that was stored by itself
    const scheme = JSON.stringify({ ...drawing, holeWidth, parts, resources: { ...resources, texts } });
    // The options below pair answer i with host i and the mark K(i + 1), so this relies on the
    // frames standing in the drawing in the order K1, K2, K3.
    const hosts = parts.filter(({ code }) => code === 'frame').map(({ id }) => id);
    const post = parts.find(({ code }) => code === 'corner')!.id;
    // Each list holds the answers for K1, K2 and K3. Answers that don't apply are there on
    // purpose: K2 has 内包套, so its 扣板40 must not be printed, and K3 has 无, so none of its casing
    // may appear.
    const answers = {
      btlx: ['双包占中', '内包套', '无'],
      btcl: ['平板', '平板', '平板'],
      btkb: ['扣板40', '扣板40', '扣板40'],
    };
    const options = Object.entries(answers).flatMap(([variable, values]) =>
      values.map((value, i) => ({ variable, value, hostID: hosts[i], hostBale: `K${i + 1}` })),
    );
    const more = { schemeJSON: base64(scheme), orderJSON: base64(JSON.stringify(options)), width: 240 };
    const { datas: saved } = await owner.call('platform userplan/create', planFields('飘窗', more));
    // Every frame and one corner post become a line of their own, to see that each sheet keeps to
    // the parts listed in its items.
    const orders = [...hosts, post].map((items) => ({ items, length: 600, height: 1500, width: 240 }));
    const split = { planid: saved.planid, saveAs: 1, num: 1, sub_orders: base64(JSON.stringify({ orders })) };
    const { datas: lines } = await owner.call('platform orders/addo', split);
    const [, text] = await read(
      `demo/reportJsp/showReport.jsp?rpx=xld.rpx&ids=&id=${lines[0].orderid}&getkey=${owner.key}`,
    );
    const sheets = text.split('<section').slice(1);
    // The post was sent last, so its sheet is last. Taking it off leaves the three frames for the
    // checks below.
    expect(sheets.pop()).toContain('80 + 80 × 1500 mm');
    // The embedded picture goes first, because its Base64 text could contain 716 by chance and add
    // a match.
    const found = sheets.map((sheet) =>
      sheet.replace(/data:[^"]+/, '').match(/K\d 矩形框|双包.*?(?=<)|内包套.*?(?=<)|左内开|右内开|716|240 mm/g),
    );
    // The opening is that of the whole bay, not the 600 stored as holeWidth: 600 + 1800 + 600 for
    // the frames and 80 + 80 for each of two posts make 3320.
    expect(found).toEqual([
      ['240 mm', 'K1 矩形框', '双包占中、平板、扣板40（洞口 3320\u00A0×\u00A01500）', '左内开', '716', '左内开'],
      ['240 mm', 'K2 矩形框', '内包套、平板（洞口 3320\u00A0×\u00A01500）'],
      ['240 mm', 'K3 矩形框', '右内开', '716', '右内开'],
    ]);
    const notes = sheets.map((sheet) => /备注<\/dt>\s*<dd>([^]*?)<\/dd>/.exec(sheet)?.[1]);
    expect(notes).toEqual(['带防盗网\n楼上有空调', '&lt;i&gt;磨砂 玻璃\n楼上有空调', '楼上有空调']);
    const pictures = sheets.map((sheet) => /src="(data:[^"]+)"/.exec(sheet)![1]);
    // Three different pictures show that each sheet draws its own frame and not the whole bay.
    expect(new Set(pictures).size).toBe(3);
    const [, cuts] = sheets[1]!.split('class="cuts"');
    // Only cuts of K2 and its pane G1 may be listed. The seal runs once round the glass: 2 × (1706
    // + 1406) = 6224.
    expect(cuts!.match(/(?<=<td[^>]*>)[^<]*/g)!.join(' ')).toBe(
      'K2 LA70-K 70框料 1500 45/-45\\ 2 K2 LA70-K 70框料 1800 45/-45\\ 2 K2 LA70-PS 外排水板 1800 90-90 1 ' +
        'G1 LA70-Y 玻璃压线 1416 90-90 2 G1 LA70-Y 玻璃压线 1680 90-90 2 G1 密封胶条 6224 1 G1 5+12A+5 1706 × 1406 1',
    );
  });

  test('a customer reads from where a window is seen, which colour is on which side, and where glass is missing', async () => {
    const { scheme } = buildDemoStore().plans.find(({ id }) => id === '5009')!;
    const drawing = JSON.parse(scheme) as { parts: { code: string; cancle?: boolean }[] };
    // The cancle flag on a glass part marks a pane that is delivered without glass. One flagged
    // pane gives the count of 1 in the quote.
    drawing.parts.find(({ code }) => code === 'glass')!.cancle = true;
    // The colour before the hyphen is the inside, the one after it the outside. With two different
    // colours a mix-up of the sides shows in the text.
    const more = { schemeJSON: base64(JSON.stringify(drawing)), color_name: '浅胡桃-深空灰' };
    const { datas } = await owner.call('platform userplan/create', planFields('飘窗', more));
    const [, text] = await read(`handle/print/BJD-${datas.planid}-plan?getkey=${owner.key}`);
    for (const part of ['室内视图', '>室内 浅胡桃，室外 深空灰<', '>5+12A+5，1 处不含玻璃<'])
      expect(text).toContain(part);
    expect(text).toContain('>K1 600 × 1500，K2 1800 × 1500，K3 600 × 1500 mm<');
  });

  test('nobody signs for an opening that was forgotten', async () => {
    const { scheme } = buildDemoStore().plans.find(({ id }) => id === '5001')!;
    const drawing = JSON.parse(scheme) as { parts: { areaID?: string; code: string }[] };
    // Everything that shares the sash's areaID is removed, its glass included. No pane is flagged
    // here, so the sheet has to notice the bare opening itself and count it as one without glass.
    const { areaID } = drawing.parts.find(({ code }) => code === 'fan')!;
    drawing.parts = drawing.parts.filter((part) => part.areaID !== areaID);
    const more = { schemeJSON: base64(JSON.stringify(drawing)) };
    const { datas } = await owner.call('platform userplan/create', planFields('主卧', more));
    expect((await read(`handle/print/BJD-${datas.planid}-plan?getkey=${owner.key}`))[1]).toContain('，1 处不含玻璃<');
  });

  test('what frames and posts don’t have in common is told of each, on both sheets', async () => {
    const { scheme } = buildDemoStore().plans.find(({ id }) => id === '5009')!;
    const drawing = JSON.parse(scheme) as {
      info: Record<'frames' | 'corners', { colorLabel: string }[]>;
      parts: { code: string; angle?: number; arcInfo?: string }[];
    };
    // The second frame and the first post get another inside colour, so the sheet must group the
    // marks: K1, K3 and Z2 keep the plan's colour, K2 and Z1 share the new one.
    drawing.info.frames[1]!.colorLabel = drawing.info.corners[0]!.colorLabel = '哑光白-深空灰';
    const [frame] = drawing.parts.filter(({ code }) => code === 'frame');
    // The arc is JSON text inside the drawing, not an object. Its height of 90.04 is expected as a
    // plain 90.
    frame!.arcInfo = '{"chordHeight":90.04,"chordLength":560}';
    drawing.parts.find(({ code }) => code === 'corner')!.angle = 135;
    const orderJSON = base64(JSON.stringify([{ label: '安装方式', value: '干法', hostBale: 'K1', variable: 'azfs' }]));
    const more = { schemeJSON: base64(JSON.stringify(drawing)), color_name: '浅胡桃-深空灰', orderJSON };
    const { datas } = await owner.call('platform userplan/create', planFields('飘窗', more));
    const query = `id=${datas.planid}&ids=plan&rpx=xld.rpx&getkey=${owner.key}`;
    // The quote and the workshop sheet get the same query and must both state these differences,
    // so that customer and workshop read the same facts.
    for (const path of [`handle/print/BJD-${datas.planid}-plan?`, 'demo/reportJsp/showReport.jsp?']) {
      const [, text] = await read(path + query);
      for (const part of [
        '>K1、K3、Z2 室内 浅胡桃，室外 深空灰；K2、Z1 室内 哑光白，室外 深空灰<',
        '>K1 弧高 90，弦长 560 mm<',
        '>Z1 90°转角 135°；Z2 90°转角<',
        '>干法<',
      ])
        expect(text).toContain(part);
    }
  });

  test('who reads of one pane finds it in the picture', async () => {
    const { scheme } = buildDemoStore().plans.find(({ id }) => id === '5001')!;
    // Cuts are kept apart so that one case below can alter them. The rest of the drawing goes
    // unchanged into every save.
    const { cuts, ...drawing } = JSON.parse(scheme) as { cuts: object; info: { frames: object[] } };
    const sheets = async (more: object): Promise<[quote: string, work: string]> => {
      // The changes are spread last and replace whole top-level fields: a case that passes info or
      // resources drops whatever else that field held.
      const schemeJSON = base64(JSON.stringify({ ...drawing, cuts, ...more }));
      const { datas } = await owner.call('platform userplan/create', planFields('主卧', { schemeJSON }));
      const query = `id=${datas.planid}&ids=plan&rpx=xld.rpx&getkey=${owner.key}`;
      const [, quote] = await read(`handle/print/BJD-${datas.planid}-plan?getkey=${owner.key}`);
      return [quote, (await read(`demo/reportJsp/showReport.jsp?${query}`))[1]];
    };
    // Decodes the SVG embedded in the page and collects the pane marks written in it. A sheet
    // without such a picture gives an empty list.
    const numbersIn = (sheet: string): string[] => {
      const [, picture = ''] = /svg\+xml;base64,([^"]+)/.exec(sheet) ?? [];
      return (
        Buffer.from(picture, 'base64')
          .toString()
          .match(/[GH]\d/g) ?? []
      );
    };

    // With the same glass everywhere and no notes, nobody needs to tell the panes apart, so the
    // picture carries no marks.
    const [plain, work] = await sheets({});
    expect([numbersIn(plain), plain.includes('>5+6A+5+6A+5<')]).toEqual([[], true]);
    // The workshop has the designer's own drawing, with its sizes.
    expect(work).toMatch(/<img src="[^"]+\.png\?large"/);

    // G2 moves to another glass. The undefined value removes its old entry, because JSON.stringify
    // leaves such keys out.
    const other = { ...cuts, 'G2 5Low-E+12A+5': '830×980', 'G2 5+6A+5+6A+5': undefined };
    const [mixed] = await sheets({ cuts: other });
    // One pane that differs brings marks for all three. The list is sorted since their order in
    // the picture doesn't matter.
    expect(numbersIn(mixed).sort()).toEqual(['G1', 'G2', 'H1']);
    expect(mixed).toMatch(/>(G1、H1|H1、G1) 5\+6A\+5\+6A\+5；G2 5Low-E\+12A\+5</);

    // The index counts the panes of a divided sash from the bottom: index 1 is printed as 下, index
    // 2 as 上.
    const infosGlassRail = ['5+6A+5+6A+5', '5Low-E+12A+5'].map((label, i) => ({ bale: 'H1', index: i + 1, label }));
    const [divided, list] = await sheets({ info: { frames: [{ ...drawing.info.frames[0], infosGlassRail }] } });
    for (const sheet of [divided, list]) expect(sheet).toContain('>G1、G2、H1 下 5+6A+5+6A+5；H1 上 5Low-E+12A+5<');

    // The glass is uniform again, but a note that belongs to H1 needs the marks as much as a
    // second kind of glass does.
    const [noted] = await sheets({ resources: { texts: [{ label: '带防盗网', x: 9300, y: 9900 }] } });
    expect(noted).toContain('>H1 带防盗网<');
    expect(numbersIn(noted)).toHaveLength(3);
  });

  test('who cuts an arched window reads how its bars end and are bent, and that its pane is no rectangle', async () => {
    const { scheme } = buildDemoStore().plans.find(({ id }) => id === '5003')!;
    const { datas } = await owner.call(
      'platform userplan/create',
      planFields('半圆窗', { schemeJSON: base64(scheme) }),
    );
    const query = `rpx=xld.rpx&ids=plan&id=${datas.planid}&getkey=${owner.key}`;
    const [, text] = await read(`demo/reportJsp/showReport.jsp?${query}`);
    const [, cuts] = text.split('class="cuts"');
    // The bar is a half circle with a rise of 800, so its length is π × 800 = 2513.3. The pane is
    // listed by its bounding size together with 异形, so that nobody cuts a plain rectangle.
    expect(cuts!.match(/(?<=<td[^>]*>)[^<]*/g)!.join('|')).toMatch(
      /2513\.3\|44\\-44\/ 弧高800\|1.*1503\.1 × 706\|异形\|1/,
    );
  });

  test('who cuts a window finds the boards of its casing among the bars, the glass that was chosen, and the hole of each pane', async () => {
    const plan = buildDemoStore().plans.find(({ id }) => id === '5003')!;
    const scheme = JSON.parse(plan.scheme) as {
      cuts: object;
      info: { frames: Record<string, unknown>[] };
      parts: Record<string, unknown>[];
    };
    const glass = scheme.parts.find(({ code }) => code === 'glass')!;
    // This text has single quotes, so JSON.parse can't read it as it stands. Type 0 is a round
    // hole given by r, type 1 below a rectangular one given by width and height; the position
    // tells from which edges the two offsets are measured.
    glass.holeInfo = "[{'type':0,'r':50,'offRealH':73,'offRealV':193,'position':'框右上'}]";
    const holeInfo = "[{'type':1,'width':80,'height':60,'offRealH':90,'offRealV':95.04,'position':'左下'}]";
    // Its layout of 700 × 300 agrees with the second size in the cuts, which lets the hole be
    // printed beside the right pane.
    scheme.parts.push({ ...glass, id: 'second', layout: { length: 700, height: 300 }, holeInfo });
    const sash = {
      id: 'sash',
      code: 'fan',
      parentID: scheme.parts.find(({ code }) => code === 'frame')!.id,
      bale: 'H1',
    };
    scheme.parts.push({ ...sash, railID: 'R0001' }, { id: 'third', code: 'glass', parentID: 'sash', holeInfo });
    // A key is a mark followed by the material, a value lists the pieces. The two equal pieces of
    // 734 × 504 are expected as one row with the count 2.
    scheme.cuts = {
      'K1 包套平板': '1760 90-90、1760 90-90',
      'G1 5Low-E+12A+5': '1503.1×706 异形、700×300 异形',
      'H1 扇中横料': '744 90-90',
      'H1 5+12A+5': '734×504 异形、734×504 异形',
    };
    // The frame names the chosen glass. The quote must print this one alone, although the cuts
    // also list 5+12A+5.
    scheme.info.frames[0]!.labelsFanGlass = ['5Low-E+12A+5'];
    const more = { schemeJSON: base64(JSON.stringify(scheme)) };
    const { datas } = await owner.call('platform userplan/create', planFields('半圆窗', more));
    const [, text] = await read(`handle/print/BJD-${datas.planid}-plan?getkey=${owner.key}`);
    expect(text).toMatch(/玻璃<\/dt>\s*<dd>5Low-E\+12A\+5</);
    expect(text).toContain('>圆孔 R50、方孔 80×60、方孔 80×60<');
    const query = `rpx=xld.rpx&ids=plan&id=${datas.planid}&getkey=${owner.key}`;
    // The heading parts the sheet in two: casing boards must stand before it among the bars, glass
    // and holes after it. Offsets are rounded, so 95.04 reads 95.
    const [bars, panes] = (await read(`demo/reportJsp/showReport.jsp?${query}`))[1].split('玻纱与胶条');
    expect([bars, panes]).toEqual([
      expect.stringMatching(/包套平板[^]*1760[^]*90-90/),
      expect.stringMatching(/5Low-E[^]*异形 圆孔 R50 中心距右 73 距上 193<[^]*异形 方孔 80×60 中心距左 90 距下 95</),
    ]);
    expect(bars).not.toContain('整扇玻璃');
    expect(panes).toMatch(/734 × 504[^]*异形 整扇玻璃 方孔 80×60 中心距左 90 距下 95<[^]*>2</);
  });

  test('the link that is passed on shows one sheet, for a week', async () => {
    const [, text] = await read(`handle/print/BJD-${planid}-plan?getkey=${owner.key}`);
    // The page holds the full address; the backend's own part is cut off because read puts it in
    // front again.
    const address = /data-address="([^"]+)"/.exec(text)![1]!.slice(backend.url.length);
    // No getkey is added here: the address alone has to open the sheet.
    expect(await read(address)).toEqual([200, expect.stringContaining('门窗基价')]);
    // Eight days is one more than the link lasts. The reader then gets a message that sends them
    // to their shop.
    await control('clock', { add: 8 * 24 * 3600 });
    expect(await read(address)).toEqual([400, expect.stringContaining('链接已过期，请联系您的门店')]);
  });

  test.each(['BJD-999-plan', 'XXX-1-plan', 'BJD', '../../etc/passwd'])('%s is no sheet', async (name) => {
    // Encoding turns the slashes into %2F. Otherwise fetch would resolve the "../" itself and ask
    // for a different path, and the name would never reach the print handler.
    expect((await read(`handle/print/${encodeURIComponent(name)}?getkey=${owner.key}`))[0]).toBe(400);
  });
});

describe('updates of the phone app', () => {
  // The version files are called .txt but hold JSON, so they are parsed from the text.
  const json = async (name: string): Promise<any> => JSON.parse((await read(`h5-win/${name}?v=0.5`))[1]);
  const digest = async (address: string): Promise<string> => {
    // Version files give full https addresses. Scheme and host are dropped so that the package
    // comes from the backend under test; a bare path passes through unchanged.
    const path = address.replace(/^https:\/\/[^/]+\//, '');
    const body = await (await fetch(backend.url + path)).arrayBuffer();
    return createHash('sha256').update(new Uint8Array(body)).digest('hex');
  };

  test('every version file names packages that are there, with their checksums', async () => {
    const { release, alpha } = (await json('app-updates/app-version.txt')).pellora;
    expect([release.wgt.version, release.apk.version]).toEqual(['1.0.75', '1.0.0']);
    for (const { sha256, url } of [release.wgt, release.apk, alpha.wgt]) {
      expect(url).toMatch(/^https:/);
      expect(await digest(url)).toBe(sha256);
    }
    const bundles = await json('auto-updates/wgt-version.txt');
    expect(bundles.alpha.appWgtVersion).toBe('1.0.75');
    expect(await digest('h5-win/auto-updates/alpha.wgt')).toBe(bundles.alpha.sha256);
    const web = await json('auto-updates/version.txt');
    expect(await digest('h5-win/auto-updates/release.pass.zip')).toBe(web.release_sha256);
    const { sha256, version } = await json('app-updates/ostrel.txt');
    expect([version, await digest('h5-win/app-updates/ostrel.apk')]).toEqual(['1.0.0', sha256]);
  });

  test('tests publish others', async () => {
    await control('releases', { wgt: '1.0.80' });
    expect((await json('auto-updates/version.txt')).release).toBe('1.0.80');
    const archive = await (await fetch(`${backend.url}h5-win/auto-updates/release.pass.zip`)).arrayBuffer();
    // The new version has to be inside the archive too, not just in the file that announces it.
    expect(Buffer.from(unzipSync(new Uint8Array(archive))['index.html']!).toString()).toContain('1.0.80');
  });
});

test('who follows an address that leads nowhere reads so, and finds a way on', async () => {
  const reply = await fetch(`${backend.url}nowhere`, { headers: { accept: 'text/html' } });
  expect([reply.status, await reply.text()]).toEqual([404, expect.stringMatching(/页面不存在[^]*href="\/"/)]);
});

test('the agreements can be read by anybody', async () => {
  expect(await read('update_app1/pellora_private.html')).toEqual([200, expect.stringContaining('隐私政策')]);
  expect(await read('update_app1/useragreement.html')).toEqual([200, expect.stringContaining('用户协议')]);
  // "constructor" exists on every plain JavaScript object, so a lookup by name that accepts
  // inherited keys would find something here instead of refusing.
  expect((await read('update_app1/x_constructor.html'))[0]).toBe(400);
});

test('only configured hosts may show our pages within theirs', async () => {
  const open = async (frameHosts?: string[]): Promise<string> => {
    // Port 0 lets the system choose a free port, so this backend can run beside the shared one.
    // The chosen port is removed from the policy below to keep the expected text constant.
    const program = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'src', frameHosts });
    const policy = (await fetch(`${program.url}index.html`)).headers.get('content-security-policy');
    await program.close();
    return policy!.replaceAll(`:${program.port}`, '');
  };
  const own = "frame-ancestors 'self' http://127.0.0.1 http://localhost";
  expect(await open()).toBe(own);
  expect(await open(['https://shop.example'])).toBe(`${own} https://shop.example`);
  // A semicolon would end frame-ancestors and begin another directive. Such a value must stop the
  // start itself instead of reaching the header.
  await expect(open(["'unsafe'; script-src *"])).rejects.toThrow(/no origin/);
});
