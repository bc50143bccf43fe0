import { expect, test, vi } from 'vitest';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { BrandType } from '@edit/codes/BrandType';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { NavigatorListType } from '@edit/framework/session/NavigatorListType';
import type { Panels } from '@edit/framework/registries/Panels';
import type { ListedBrand } from '@edit/framework/registries/panels/LibraryPanel';
import { ModelSaveModelingCommand } from '@edit/workflow/publishing/ModelSaveModelingCommand';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';
import { takeCustomer } from '@edit/workflow/people';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { mockPanel } from '@tests/fixtures/mockPanel';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

const server = EditorServer.forTests();

/** What the browser of the library was told last. */
interface Told {
  brands: readonly ListedBrand[];
  models: readonly string[];
  total: number;
  series: string | undefined;
  failure: string;
}

async function openLibrary(): Promise<Session & { told: Told; settle(): Promise<void> }> {
  const session = await server.start({ runMode: 'erp' });
  const told = { brands: [], models: [], total: -1, series: undefined, failure: '' } as Told;
  session.views.setPanel(
    'modeling',
    mockPanel<'modeling'>({
      initLoadData: (brands) => void (told.brands = brands),
      displayBom: (series) => void (told.series = series?.label),
      setModels: (models, page, total) => {
        told.models = page === 1 ? models.map(({ label }) => label) : [...told.models, ...models.map((m) => m.label)];
        told.total = total;
      },
      setFailure: (reason) => void (told.failure = reason),
    }),
  );
  session.logics.modeling.displayView(true);
  const settle = async (): Promise<void> => {
    told.total = -1;
    await until(() => expect(told.total).toBeGreaterThan(-1));
  };
  await settle();
  return { ...session, told, settle };
}

const labels = (brands: readonly ListedBrand[]): string[] => brands.flatMap(({ series }) => series.map((s) => s.label));

test('the first product is chosen, and every choice shows its models', async () => {
  const { config, logics, settle, told } = await openLibrary();
  const [{ brand, series }] = told.brands as [ListedBrand];
  expect(labels(told.brands)).toEqual(['LA70 平开系列', 'LT120 推拉系列']);
  expect([config.product.data?.label, told.series]).toEqual(['平开窗', 'LA70 平开系列']);
  const ofProduct = [...told.models];

  logics.modeling.chooseBrand(brand);
  await settle();
  expect(config.product.data).toBeNull();
  expect(told.models).toEqual(expect.arrayContaining(ofProduct));
  expect(told.models.length).toBeGreaterThan(ofProduct.length);

  logics.modeling.chooseBom(series[1]!);
  await settle();
  expect([told.series, told.models]).toEqual(['LT120 推拉系列', ['阳台两扇推拉']]);
  logics.modeling.chooseSplit(99);
  await settle();
  expect(told.models).toEqual([]);
});

test('brands are searched by all words, and each list is loaded once', async () => {
  const { config, logics, told } = await openLibrary();
  logics.modeling.search('推拉  系列');
  expect(labels(told.brands)).toEqual(['LT120 推拉系列']);
  logics.modeling.search('没有');
  expect(told.brands).toEqual([]);

  const searches = async () => (await server.seen()).filter(({ name }) => name.endsWith('brands/search')).length;
  await until(() => expect(config.brand.collectLoaded).toBe(true)); // for the stars of the others
  await searches();
  for (const type of [BrandType.COLLECT, BrandType.CHANNEL, BrandType.COLLECT]) logics.modeling.changeBrandList(type);
  expect(await searches()).toBe(0);
});

test('a slow list of models never replaces a later one', async () => {
  const { logics, settle, told } = await openLibrary();
  const [{ series }] = told.brands as [ListedBrand];
  logics.modeling.chooseBom(series[0]!);
  logics.modeling.chooseBom(series[1]!);
  await settle();
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(told.models).toEqual(['阳台两扇推拉']);
});

test('who leaves the chooser with a series that has no colours gets the former product back', async () => {
  const { config, logics } = await openLibrary();
  const before = config.product.data!;
  const other = config.product.list.toArray().find(({ label }) => label === '推拉窗')!;
  logics.modeling.displayBPPanel(true);
  logics.modeling.chooseProduct(other);
  Object.assign(other.bom!, { materialsA: [], materialsB: [] });
  logics.modeling.displayBPPanel(false);
  await until(() => expect(config.product.data).toBe(before));
  expect(config.bom.data).toBe(before.bom);
});

test('what the library was searched for is forgotten with it, late answers too', async () => {
  const { config, logics, settle } = await openLibrary();
  logics.modeling.chooseSplit(99);
  await settle();
  logics.modeling.goto(2);
  logics.modeling.displayView(false);
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(config.modeling).toMatchObject({ split: 0, page: 1, list: [] });
});

test('the library beside the canvas lists the models of the plan that is open', async () => {
  const { config, logics, views } = await openLibrary();
  views.setPanel('navigator', mockPanel<'navigator'>({ selectedItem: { type: NavigatorListType.LIBRARY } }));
  const models = () => config.modeling.list.map(({ label }) => label);
  logics.modeling.displayView(false);
  logics.navigator.switchTab();
  await until(() => expect(models()).toContain('客厅两分格窗'));
  // A plan that is opened brings its own product.
  const slider = config.product.list.toArray().find(({ label }) => label === '推拉窗')!;
  config.product.data = slider;
  config.bom.data = slider.bom;
  logics.navigator.switchTab();
  await until(() => expect(models()).toEqual(['阳台两扇推拉']));
});

test('an open plan outlives a model of the catalog that nobody meant, and one that fails', async () => {
  const { alerts, config, logics, presenter, prompts } = await openLibrary();
  const model = config.modeling.list.find(({ label }) => label === '客厅两分格窗')!;
  logics.modeling.create(model);
  await until(() => expect([presenter.executing, config.project.data?.frames.length]).toEqual([false, 1]));
  const plan = config.project.data;
  const { source } = model;
  expect(logics.modeling.isStart).toBe(false);
  takeCustomer({ label: '唐宁' });
  logics.navigator.navigate(Object.assign(model, { source: '', json: null }));
  expect([presenter.executing, alerts.at(-1)?.msg]).toEqual([false, '该方案尚未保存，需要保存吗？']);
  alerts.at(-1)!.buttons[1]!.callback!();
  await until(() => expect(prompts.at(-1)).toBe('窗型库方案数据加载失败！'));
  expect([logics.modeling.isStart, config.project.data]).toEqual([false, plan]);
  expect(logics.project.work.isUnsaved).toBe(true); // it was given up for the model
  expect(config.customer.data!.label).toBe('唐宁');

  logics.modeling.displayView(false);
  logics.modeling.setFlowState(LibraryFlow.ORDER, false); // as it was for a window of an order
  logics.project.work.giveUp();
  logics.navigator.navigate(Object.assign(model, { source }));
  await until(() => expect([presenter.executing, config.project.data === plan]).toEqual([false, false]));
  expect(config.customer.data!.label).toBe(''); // the next window may be somebody else's
});

test('a model becomes a plan of its own; one without a file says so and leads back', async () => {
  const { config, logics, prompts, told, presenter } = await openLibrary();
  const model = config.modeling.list.find(({ label }) => label === '客厅两分格窗')!;
  expect(told.models).toContain(model.label);
  logics.modeling.create(model);
  await until(() => expect([presenter.executing, config.project.data?.frames.length]).toEqual([false, 1]));
  expect(config.project.data).toMatchObject({ id: '', needSave: true });

  const shown = vi.spyOn(logics.modeling, 'displayView');
  logics.modeling.create(Object.assign(model, { source: '', json: null }));
  await until(() => expect(prompts.at(-1)).toBe('窗型库方案数据加载失败！'));
  expect(shown).toHaveBeenLastCalledWith(true, 0, true);
});

test('a plan gets a name and a real category before it goes into the library', async () => {
  const { config, logics, views } = await openLibrary();
  const setData = vi.fn<Panels['modelingSave']['setData']>();
  const setVisible = vi.fn<(visible: boolean) => void>();
  views.setPanel('modelingSave', mockPanel<'modelingSave'>({ setData, setVisible }));
  const told = vi.spyOn(CVPrompt, 'show');
  const run = vi.spyOn(ModelSaveModelingCommand.prototype, 'processExecute');
  logics.modeling.displaySave(true);
  await until(() => expect(setData).toHaveBeenCalled());
  const [entry, types] = setData.mock.calls[0]!;
  expect(entry).toEqual({ label: '', split: '1', type: null });
  expect(types.every(({ id, level }) => level === 2 && id !== '0')).toBe(true);

  setVisible.mockClear();
  const type = types.find(({ childrenSave }) => childrenSave.length)!.childrenSave[0]!;
  logics.modeling.displaySave(false, { ...entry, type });
  logics.modeling.displaySave(false, { ...entry, label: '飘窗' });
  expect(told.mock.calls).toEqual([['请输入名称！'], ['请选择分类！']]);
  expect(setVisible).not.toHaveBeenCalled();

  logics.modeling.displaySave(false, { label: '飘窗', split: '更多', type });
  expect(setVisible).toHaveBeenLastCalledWith(false);
  expect((run.mock.contexts[0] as ModelSaveModelingCommand).record).toMatchObject({
    planname: '飘窗',
    leaf_split: 99,
    '3category_id': type.id,
    '2category_id': type.parent!.id,
    '1category_id': type.parent!.parent!.id,
  });
  expect(told).toHaveBeenLastCalledWith('保存失败！'); // no server takes it
  expect(config.project.data!.version).toBe(config.version.version);
});

test('a published model is shown in 3D, and the drawing comes back after it', async () => {
  const { config, logics, views } = await openLibrary();
  const shown: (string | null)[] = [];
  views.setPanel(
    'modelingDetail',
    mockPanel<'modelingDetail'>({ setData: (model) => void shown.push(model?.id ?? null) }),
  );
  const [published, drawn] = [
    ['1', 'http://shop/model.glb'],
    ['2', ''],
  ].map(([id, glb]) => new ModelingData({ id, glb }));
  await logics.modeling.showDetail(published!);
  expect([shown, config.editMode]).toEqual([['1'], 'modeling']);
  logics.modelingDetail.displayView(false);
  expect([shown, config.editMode]).toEqual([['1', null], 'editor']);
  await logics.modeling.showDetail(drawn!);
  expect(config.editMode).toBe('editor');
});
