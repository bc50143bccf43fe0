import { ConditionData } from '@edit/catalog/templates/ConditionData';
import { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { expect, test } from 'vitest';

test.each([
  ["'K_WAI' = '有'", 'K_WAI', '=', '有'],
  ['a<=b', 'a', '<=', 'b'],
  ['a=b=c', 'a', '=', 'b'],
  ['K_ZSCODE不包含S1', 'K_ZSCODE', '不包含', 'S1'],
  ['K_KUAN', '', '', null],
  ['', '', '', null],
])('condition %j', (text, variable, operator, value) => {
  expect(new ConditionData(text)).toMatchObject({ variable, operator, value });
});

test('answers of an order option are numbers where they read as numbers', () => {
  const option = new TemplateOrderOptionData({
    id: '5',
    param_def: ' 12 ',
    param_list: '1, 2 ,x',
    formula: ' btlx=="无"\n?"无":"木纹" ',
    propertyE: ' 15,18 ',
  });
  expect([option.valueDefault, option.valueOptions]).toEqual([12, [1, 2, 'x']]);
  expect(option.formula).toBe("btlx=='无'?'无':'木纹'");
  expect(option.generateRaw()).toMatchObject({
    templateID: '5',
    value: 12,
    propertyE: '15,18',
    isOptionRequired: true,
  });

  const bare = new TemplateOrderOptionData({});
  expect(bare).toMatchObject({
    enabled: true,
    isOptionRequired: true,
    valueDefault: '',
    valueOptions: [],
    editType: '1',
  });
});
