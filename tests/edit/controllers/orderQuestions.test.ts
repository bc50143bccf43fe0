import { DealerData } from '@edit/catalog/business/DealerData';
import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { expect, test } from 'vitest';

test('the feet are as high as the answer that is ordered, also when it is left blank', () => {
  const { logics } = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  const frame = addFirstFrame();
  const option = new OrderOptionData({ variable: 'djgd' });
  option.host = frame;
  option.value = '120';
  logics.orderOption.changeOption(option, '150');
  expect(frame.hangingFeet!.height).toBe('150');
  Object.defineProperty(option, 'template', { value: { valueDefault: '80', variable: 'djgd' } });
  logics.orderOption.changeOption(option, ' ');
  expect([option.value, frame.hangingFeet!.height].map(String)).toEqual(['80', '80']);
});

test('an order’s store is found when the list shows others', () => {
  const { config, logics } = openSession({ runMode: 'erp' });
  const [shown, known] = ['1', '2'].map((id) => new DealerData({ store_id: id, store_name: `店${id}` }));
  config.dealer.data = new DealerData();
  config.dealer.list = [shown!];
  for (const dealer of [shown!, known!]) config.dealer.listMap.set(dealer.storeID, dealer);
  expect([logics.orderManager.setCurrentDealer('2'), config.dealer.data.storeID]).toEqual([true, '2']);
  expect([logics.orderManager.setCurrentDealer('3'), config.dealer.data.storeID]).toEqual([false, '2']);
});
