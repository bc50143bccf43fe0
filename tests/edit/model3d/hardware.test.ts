import { expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import { FillLoadBitmapCommand } from '@edit/server/materials/FillLoadBitmapCommand';
import { GlbWriter } from '@shared/plans/GlbWriter';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { openSession } from '@tests/fixtures/session';
import { useNoPictures } from './buildModel';

useNoPictures();

const HANDLE = 'https://files.example/handle.glb';

test('a handle that got lost on its way is asked for again before its window is published', async () => {
  const { prompts } = openSession();
  const writer = new GlbWriter();
  writer.addMesh(
    'handle',
    { vertices: [0, 0, 0, 9, 0, 0, 0, 0, 9], uvs: [], ids: [0, 1, 2] },
    writer.addMaterial({ name: 'steel' }),
  );
  const [model, records] = [writer.write(), { code: 200, datas: { list: [{ id: '7', files: { glb: HANDLE } }] } }];
  const answers: Record<string, () => Response> = {};
  vi.stubGlobal('fetch', (address: string) => {
    const answer = answers[address.includes('mapi/index.php') ? 'records' : address.replace(/\?.*/, '')];
    return answer ? Promise.resolve(answer()) : Promise.reject(new TypeError('Failed to fetch'));
  });
  vi.spyOn(console, 'warn').mockReturnValue();
  const handle = { id: 'm', code: PartCode.METAL_FAN, profile: { source: '7' } };
  const shown = new D3ProjectModel({ parts: [{ id: 'f', code: PartCode.FAN, parts: [handle] }] }, new Set());
  await shown.ready;
  const ask = async (): Promise<unknown[]> => [
    await shown.fetchMetals(),
    shown.metals[0]!.meshs.length,
    ...prompts.splice(0),
  ];
  const failed = '五金ID：7，模型文件加载失败！';
  expect(await ask()).toEqual([false, 0]);
  answers.records = () => Response.json(records);
  expect(await ask()).toEqual([false, 0, failed]);
  answers[HANDLE] = () => new Response('', { status: 404 });
  expect(await ask()).toEqual([true, 0, failed]); // there is none, and the window can do without
  answers[HANDLE] = () => new Response(model as BodyInit); // only unpacked
  expect(await ask()).toEqual([true, 1]);
});

test('a security mesh without its picture is no white board, and is seen when that has come', async () => {
  const { config, prompts } = openSession();
  loadDemoCatalog();
  const mesh = config.profile.gauzes.toArray()[0]!;
  const load = vi.spyOn(FillLoadBitmapCommand.prototype, 'processExecute').mockResolvedValue();
  const point = [0, 900, 900, 0].map((x, i) => ({ x, y: i < 2 ? 0 : 900 }));
  const gauze = {
    id: 'g',
    code: PartCode.GAUZE,
    layout: { length: 900, width: 1, height: 900, point },
    profile: { id: mesh.id },
  };
  const show = async (): Promise<boolean[]> => {
    const { meshs } = new D3ProjectModel({ parts: [{ id: 'f', code: PartCode.FAN, parts: [gauze] }] }, new Set());
    const before = meshs.map(({ visible }) => visible);
    await new Promise((resolve) => setTimeout(resolve, 5));
    return [...before, ...meshs.map(({ visible }) => visible)];
  };
  expect([await show(), prompts.splice(0)]).toEqual([[false, false], [`防盗网：${mesh.label}，图片加载失败！`]]);
  vi.spyOn(D3MatBaseLogic.kit!, 'createMaterial').mockReturnValue({} as never);
  load.mockImplementation(() => {
    mesh.diffuseData = { source: { resource: {} } };
    return Promise.resolve();
  });
  expect([await show(), prompts]).toEqual([[false, true], []]);
});
