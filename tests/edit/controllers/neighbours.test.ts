/*
 * Checks when an edit alerts that it touches a window belonging to another line of the order.
 * Three frames stand in a row and only those named in hostIDs are the line's own; the edits then
 * run one after another on the same plan, so each expectation builds on the alerts and changes
 * before it. Because told empties the list of alerts as it reads, it reports only what has come
 * since the last call.
 */
import { expect, test } from 'vitest';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { MaterialChangeCommand } from '@edit/edits/colours/MaterialChangeCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { addLeaf } from '@tests/fixtures/fillings';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';

test('who draws at windows of other lines reads that these stay as they are, and a new window is the line’s own', () => {
  const { alerts, config, logics, presenter } = openSession({ runMode: 'cvn' });
  loadDemoCatalog();
  const plan = config.project.data!;
  const first = addFirstFrame();
  const second = addBeside(first, DockUtil.RIGHT);
  const third = addBeside(second, DockUtil.RIGHT);
  Object.assign(plan, { hasHostIDs: true, hostIDs: [first.id] });
  logics.part.partDisable(plan.hosts);
  // The first word of each message is enough, as it names the window concerned.
  const told = (): string[] => alerts.splice(0).map(({ msg }) => msg.split(' ')[0]!);

  run(new VertexChangeCommand(first, 'x', 1500)); // the others move along
  addLeaf(first.area!, '固定亮');
  expect(told()).toEqual([]);
  run(new VertexChangeCommand(second, 'x', 1200));
  presenter.undo();
  // The same kind of change on K2 for the second time, with an undo between, yet just one alert is
  // expected for all of it.
  run(new VertexChangeCommand(second, 'x', 1300));
  expect(told()).toEqual(['K2']);
  // A colour other than the present one, so that the command really changes something.
  const colour = second.bom!.materialsA!.find((material) => material !== second.colors!.a)!;
  run(new MaterialChangeCommand(second, second.colors!, false, 'a', colour));
  expect(told(), 'its colour is something else').toEqual(['K2']);
  addLeaf(third.area!, '固定亮');
  expect(told()).toEqual(['K3']);

  const own = addBeside(first, DockUtil.TOP);
  expect([plan.hosts, plan.ownModules, told()]).toEqual([[first, own], [first, own], []]);

  // The casing, too, is on one line only.
  first.orderOptions!.find(({ variable }) => variable === 'btlx')!.value = '双包占中';
  // The line's own window is now the third, so the first, with its casing, has become a neighbour.
  // Widening the third is reported for K1 and not for the third itself.
  plan.hostIDs = [third.id];
  logics.part.partDisable(plan.hosts);
  run(new VertexChangeCommand(third, 'x', 1800));
  expect(told()).toEqual(['K1（含包套）']);

  config.project.data = new ProjectData({ id: 'next' });
  addFirstFrame();
  expect(told(), 'a new window has no neighbours').toEqual([]);
});
