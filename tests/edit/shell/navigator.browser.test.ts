import type { NavigatorLogic } from '@edit/controllers/panels/NavigatorLogic';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { EventBus } from '@edit/framework/messages/EventBus';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import Navigator from '@edit/shell/panels/Navigator.vue';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { openSession } from '@tests/fixtures/session';
import { showPanel } from '@tests/fixtures/showPanel';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';

const item = (name: string) => page.getByRole('button', { name, exact: true });
const marked = (): string[] =>
  [...document.querySelectorAll('.lists [aria-pressed=true]')].map((tile) => tile.textContent.trim());

let panel: Panels['navigator'];
let logic: NavigatorLogic;
/** What was asked for, and with what. */
let log: string[];
beforeEach(() => {
  openSession({ runMode: 'erp' });
  loadDemoCatalog();
  logic = ReferLogics.instance.navigator;
  log = [];
  const note = (name: string) => (what: unknown) =>
    void log.push(`${name} ${typeof what === 'object' ? (what as { label: string }).label : String(what)}`);
  for (const name of ['navigate', 'addWall', 'autoFill', 'addEquipartition'] as const)
    vi.spyOn(logic, name).mockImplementation(note(name));
  vi.spyOn(logic, 'switchTab').mockImplementation(() => panel.updateData(panel.selectedItem.type));
  panel = showPanel<Panels['navigator']>(Navigator);
  panel.updateName(DWConfig.instance.product.data);
});

test('one click adds, two mean something else for mullions and fixed lights', async () => {
  await item('矩形框').click();
  expect([log.splice(0), marked()]).toEqual([['navigate 矩形框'], ['矩形框']]);
  await item('竖梃').click();
  expect([log, marked()]).toEqual([[], ['竖梃']]);
  await expect.poll(() => log.splice(0)).toEqual(['navigate 竖梃']);
  // A stroke on the canvas doesn't wait until no second click can come.
  const canvas = document.body.appendChild((ReferViewUtil.canvas = document.createElement('canvas')));
  await item('横梃').click();
  canvas.dispatchEvent(new Event('pointerdown'));
  canvas.remove();
  expect(log.splice(0)).toEqual(['navigate 横梃']);
  await item('竖梃').dblClick();
  await item('固定亮').dblClick();
  await new Promise((resolve) => setTimeout(resolve, 400));
  expect([log.splice(0), marked()]).toEqual([['addEquipartition 竖梃', 'autoFill 固定亮'], []]);
  await item('自由墙体').dblClick();
  panel.cleanSelected();
  await expect.poll(marked).toEqual([]);
  expect(log).toEqual(['addWall 0']);
});

test('sashes are found by tags and text together', async () => {
  await page.getByRole('tab', { name: '开扇' }).click();
  const shown = (): string[] => [...document.querySelectorAll('.lists .name')].map(({ textContent }) => textContent);
  const all = shown();
  await page.getByPlaceholder('搜索').click();
  await item('左').click();
  await item('内开').click();
  await expect.poll(shown).toEqual(all.filter((name) => name.includes('左') && name.includes('内开')));
  await page.getByPlaceholder('搜索').fill('纱');
  await expect.poll(shown).toEqual(['左内开带纱']);
  await item('全部').click();
  await expect.poll(shown).toEqual(all.filter((name) => name.includes('纱')));
  expect(item('左').element().getAttribute('aria-pressed')).toBe('false');
  await item('左内开带纱').click();
  expect(log).toEqual(['navigate 左内开带纱']);
  expect(document.querySelector('.tags')).toBeNull();
  await page.getByPlaceholder('搜索').click();
  await expect.element(item('全部')).toBeVisible();
  await item('收起目录').click();
  await expect.element(item('全部')).not.toBeInTheDocument();
});

test('models that get lost on their way are asked for once, and again once there is a network', async () => {
  const ask = vi.spyOn(HttpUtils, 'post').mockImplementation((_url, _fields, _take, fail) => void fail?.(new Error()));
  Object.assign(DWConfig.instance.modeling, { list: [new ModelingData({ id: '61' })], page: 1, total: 2 });
  await page.getByRole('tab', { name: '窗库' }).click();
  await expect.element(item('重试')).toBeVisible();
  EventBus.emit('on-line');
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(ask).toHaveBeenCalledTimes(2);
});
