import { expect, test } from 'vitest';
import { appConfig } from '@phone/comm/appConfig';

const { getCurState, getNextState, getPrevState, showBackBtn, showDeleteBtn, showForwardBtn } = appConfig;

// Label, forward, back; whether it can go back, be deleted, go forward.
test.each([
  [1, '意向单', '提交', '提交', false, true, true],
  ['2', '未量尺', '确认量尺', '驳回意向', true, true, true],
  [3, '未下单', '下单厂家', '返量尺', true, true, true],
  ['4', '已下单', '提交', '返下单', true, false, false],
  [5, '已接单', '提交', '提交', false, false, false],
  ['000', '已取消', '提交', '提交', false, true, false],
  ['', '', '提交', '提交', false, true, false],
])('an order in state %o', (order_state, current, next, previous, isBack, isDelete, isForward) => {
  const order = { order_state };
  expect([getCurState(order), getNextState(order), getPrevState(order)]).toEqual([current, next, previous]);
  expect([showBackBtn, showDeleteBtn, showForwardBtn].map((isShown) => isShown(order_state))).toEqual([
    isBack,
    isDelete,
    isForward,
  ]);
});
