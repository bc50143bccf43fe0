import { vi } from 'vitest';
import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { Drawing, rectangle } from '@tests/fixtures/Drawing';
import { type EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import { base64, type Fields, planFields } from '../../backend/client';
import { chooseProduct } from '../server/productLoads';

/** Stores a plan file as a save does. @returns its id */
export async function storePlan(server: EditorServer, file: object, more: Fields = {}): Promise<string> {
  const fields = planFields('客厅', { version: '2.11.14.50', schemeJSON: base64(JSON.stringify(file)), ...more });
  const { code, datas } = await server.call('platform userplan/create', fields);
  if (code !== 200) throw new Error(JSON.stringify(datas));
  return (datas as { planid: string }).planid;
}

/** A colleague saves a stored plan under another name, as an editor does. */
export async function storeAnew(server: EditorServer, planid: string, name = '书房'): Promise<void> {
  const { datas } = await server.call('platform userplan/getone', { id: planid });
  await storePlan(server, (datas as { jsondata: object }).jsondata, { planid, planname: base64(name) });
}

/** Stores the open plan with its order options. */
export function storeOpenPlan(server: EditorServer, more: Fields = {}): Promise<string> {
  const plan = DWConfig.instance.project.data!;
  const options = plan.modules.flatMap(({ orderOptions }) => orderOptions ?? []);
  const orderJSON = base64(JSON.stringify(OrderOptionUtil.exportRaws(plan, options)));
  return storePlan(server, planValues(), { orderJSON, ...more });
}

/** A window with a fixed light and a sash that opens, drawn in a session and stored with its order options. */
export async function storeWindow(server: EditorServer): Promise<{ id: string; file: JsonMap }> {
  const { config, logics } = await server.start();
  const product = await chooseProduct('1101');
  const plan = config.project.data!;
  const drawing = new Drawing(plan, product);
  const frame = drawing.frame(rectangle(1500, 1200));
  const [left, right] = drawing.mullion(frame.area!, [600, 0], [600, 1200]);
  drawing.leaf(left, '固定亮');
  drawing.leaf(right, '右内开');
  OrderOptionUtil.createOptions(frame.bom, frame);
  for (const metal of plan.parts.find('code', 'metal_fan') as readonly PartMetalFanData[]) {
    const { updateTime = 0 } = (metal.profile ?? {}) as { updateTime?: number };
    if (metal.type === 2) metal.metalPackUpdateTime = updateTime;
  }
  const glasses = plan.parts.find('code', 'glass') as readonly PartGlassData[];
  PartTextUtil.add(...glasses.map((glass) => PartTextUtil.createGlass(glass)));
  plan.version = config.version.version;
  logics.project.updateDesign();
  logics.pocket.update();
  return { id: await storeOpenPlan(server), file: planValues() };
}

/** Saves the open plan. @param meanwhile once it was sent, and before the answer */
export async function saveSlowly(server: EditorServer, meanwhile: () => unknown): Promise<void> {
  await server.spoil({ match: 'userplan/create', action: 'delay', ms: 300, times: 1 });
  const { update } = LocalPlanUtil;
  const sent = new Promise<void>((resolve) => {
    vi.spyOn(LocalPlanUtil, 'update').mockImplementationOnce((plan) => resolve(update(plan)));
  });
  const saving = run(new ProjectSaveCommand(DWConfig.instance.project.data!, { tip: false }));
  await sent;
  await meanwhile();
  await saving;
}

/** The answers that a plan is ordered with, by the question. */
export const answersOf = ({ project }: DWConfig): object =>
  Object.fromEntries((project.data!.mainFrame?.orderOptions ?? []).map(({ variable, value }) => [variable, value]));
