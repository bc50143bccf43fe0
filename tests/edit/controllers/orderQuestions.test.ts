/*
 * Covers the questions that are answered when a frame is ordered, and how an order finds its
 * store. The helper ask gives a frame its own set of questions, and the tests then change answers
 * through the controller or a command and read them back from the frame. The height of the feet
 * exists twice, as an answer and in hangingFeet, and both must agree after a change. The session
 * is opened before ask is called, because ask registers its templates in the shared DWConfig
 * instance.
 */
import { expect, test } from 'vitest';
import { DealerData } from '@edit/catalog/business/DealerData';
import { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { TextChangeCommand } from '@edit/edits/texts/TextChangeCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';

/** A frame whose series asks these questions only. */
function ask(...questions: object[]): PartFrameData {
  loadDemoCatalog();
  const frame = addFirstFrame();
  // The ids q0, q1 and so on follow the order of the arguments, which is also the order of
  // frame.orderOptions that the tests rely on.
  const templates = questions.map((question, i) => new TemplateOrderOptionData({ id: `q${i}`, ...question }));
  for (const template of templates) DWConfig.instance.order.foptions.set(template.id, template);
  frame.bom!.orderOptions = templates;
  // Turns the templates set on the bom into the frame's options with their default answers.
  OrderOptionUtil.createOptions(frame.bom, frame);
  return frame;
}

test('the feet are as high as the answer that is ordered, also when it is left blank', () => {
  const { logics } = openSession({ runMode: 'erp' });
  const frame = ask({ param_code: 'djgd', param_def: '80', editType: '2' });
  const [height] = frame.orderOptions!;
  logics.orderOption.changeOption(height!, '150');
  expect(frame.hangingFeet!.height).toBe('150');
  // A blank answer falls back to param_def, here 80, in the order and at the feet alike. Both are
  // compared as strings, so a number would pass too.
  logics.orderOption.changeOption(height!, ' ');
  expect([height!.value, frame.hangingFeet!.height].map(String)).toEqual(['80', '80']);
});

test('a height typed at the feet is checked and ordered, also after the frame went over to another series', () => {
  const { config, logics } = openSession({ runMode: 'erp' });
  const frame = ask({ param_code: 'djgd', param_def: '80', editType: '2' });
  logics.project.updateDesign();
  logics.orderOption.changeOption(frame.orderOptions![0]!, '150');
  OrderOptionUtil.createOptions(frame.bom, frame); // as the other series does
  logics.project.updateDesign();
  // New options start from their default, so the 150 ordered before is gone.
  expect(frame.hangingFeet!.height).toBe('80');
  const label = Object.assign(new PartTextData({ type: 'feet', label: '80' }), { part: frame });
  // The plan starts as validated, which makes visible that the new height asks for another
  // validation.
  const plan = Object.assign(config.project.data!, { needValidate: false, passValidate: 1 });
  run(new TextChangeCommand('feet', label, '120'));
  expect([plan.needValidate, plan.passValidate], 'the sash gets shorter').toEqual([true, 0]);
  expect([frame.orderOptions![0]!.value, frame.hangingFeet!.height].map(String)).toEqual(['120', '120']);
});

test('answers that depend on a changed one begin anew, also by way of others', () => {
  const { logics } = openSession({ runMode: 'erp' });
  // xx2 depends on xx1, and xx3 on xx2, while xx0 stands alone. A formula yields a list whose
  // first entry becomes the answer.
  const frame = ask(
    { param_code: 'xx0', param_def: '早', param_list: '早,晚' },
    { param_code: 'xx1', param_def: '甲', param_list: '甲,乙' },
    { param_code: 'xx2', formula: "xx1=='甲'?'木,竹':'铝,钢'" },
    { param_code: 'xx3', formula: "xx2=='木'?'红,黑':'白,灰'" },
  );
  const answers = (): unknown[] => frame.orderOptions!.map(({ value }) => value);
  const [first, second] = frame.orderOptions!;
  logics.orderOption.changeOption(first!, '晚');
  expect(answers()).toEqual(['晚', '甲', '木', '红']);
  logics.orderOption.changeOption(second!, '乙');
  // With 乙 the list of xx2 is 铝,钢, so 铝 is taken. As that isn't 木, xx3 goes on to 白.
  expect(answers()).toEqual(['晚', '乙', '铝', '白']);
});

test('an order’s store is found when the list shows others', () => {
  const { config, logics } = openSession({ runMode: 'erp' });
  const [shown, known] = ['1', '2'].map((id) => new DealerData({ store_id: id, store_name: `店${id}` }));
  config.dealer.data = new DealerData();
  config.dealer.list = [shown!];
  for (const dealer of [shown!, known!]) config.dealer.listMap.set(dealer.storeID, dealer);
  // The array is filled from left to right, so storeID is read after the dealer was set. Store 2
  // is only in listMap, and the unknown 3 leaves it current.
  expect([logics.orderManager.setCurrentDealer('2'), config.dealer.data.storeID]).toEqual([true, '2']);
  expect([logics.orderManager.setCurrentDealer('3'), config.dealer.data.storeID]).toEqual([false, '2']);
});
