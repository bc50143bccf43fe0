import { enableAutoUnmount } from '@vue/test-utils';
import { until } from '@tests/fixtures/until';
import { afterEach, expect, test, vi } from 'vitest';
import EditFormKX from '@phone/components/customers/EditFormKX.vue';
import AddressKX from '@phone/components/fields/AddressKX.vue';
import AddressView from '@phone/components/fields/AddressView.vue';
import PictureField from '@phone/components/fields/PictureField.vue';
import ListNavBtns from '@phone/components/lists/ListNavBtns.vue';
import type { Region } from '@phone/comm/tooler';
import { useStore } from '@phone/store';
import { startPhone } from '../startPhone';
import { mountPage, press } from './mountPage';

enableAutoUnmount(afterEach);

const area = (value: string, label: string, children?: Region[]): Region => ({
  value,
  label,
  ...(children && { children }),
});
const TREE = [
  area('1', '东岚省', [area('11', '岚城市', [area('111', '湖东区')]), area('12', '青溪市')]),
  area('2', '西岭省', [area('21', '岭北市', [area('211', '松前区')])]),
];
const stored = { city: JSON.stringify(TREE) };
const slots = { default: ({ info }: { info: string }) => info };

test.each([
  ['东岚省 岚城市 湖东区', [], '东岚省-岚城市-湖东区', ['1', '11', '111']],
  ['东岚省  岚城市 湖东区', [], '请选择地区', ['', '', '']],
  ['别的省 市 区', ['9', '91', '911'], '请选择地区', ['9', '91', '911']],
  ['', [], '请选择地区', ['', '', '']],
])('a form with the region "%s" changes nothing by itself', async (text, own, info, ids) => {
  startPhone({}, stored);
  const wrapper = await mountPage(AddressView, {}, slots);
  wrapper.vm.setData(text, 'label', own);
  await wrapper.vm.$nextTick();
  expect([wrapper.text(), wrapper.vm.getData()]).toEqual([info, ids]);
});

test('without regions there is nothing to pick, and late ones are found', async () => {
  startPhone();
  const wrapper = await mountPage(AddressView, {}, slots);
  wrapper.vm.setData('东岚省 岚城市 湖东区');
  expect([wrapper.text(), wrapper.vm.getData()]).toEqual(['无数据', ['', '', '']]);
  useStore().setCity(TREE);
  expect(wrapper.vm.getData()).toEqual(['1', '11', '111']);
});

test('the regions are loaded once, and names become ids', async () => {
  const phone = startPhone({ 'yunapi/area/get_allarea': { code: '200', datas: TREE } }, { key: 'k' });
  const { vm } = await mountPage(AddressKX);
  expect(await vm.getData('东岚省 岚城市 湖东区')).toEqual(['1', '11', '111']);
  expect(await vm.getData('东岚省 岚城市')).toEqual(['1', '11']);
  expect(await vm.getData('别的省 岚城市')).toEqual([]);
  await mountPage(AddressKX);
  expect(phone.requests).toHaveLength(1);
  expect(JSON.parse(phone.storage.getItem('city')!)).toEqual(TREE);
});

test('a city without districts can be chosen', async () => {
  startPhone({}, stored);
  const wrapper = await mountPage(AddressKX);
  await wrapper.vm.show('东岚省 青溪市');
  await until(() => press('确认'));
  expect(wrapper.emitted('onConfirm')).toEqual([[{ area_info: '东岚省 青溪市', area_arr: ['1', '12', ''] }]]);
});

test('a customer’s form cuts nothing, and takes a number as an address book writes it', async () => {
  startPhone({ 'app=client&fnn=list': { code: 200, datas: { list: [] } } }, stored);
  const onOk = vi.fn(async () => true);
  const wrapper = await mountPage(EditFormKX, { onOk });
  const client_remark = '客厅朝南。'.repeat(80);
  wrapper.vm.onShow({ id: '5', true_name: '李', mob_phone: '+86 138-0000 0001', project_address: 'x', client_remark });
  await until(() => press('确定'));
  expect(document.body.textContent).toContain('区域信息必填');
  document.querySelector<HTMLElement>('[readonly]')!.click();
  await until(() => press('确认'));
  expect(document.body.textContent).not.toContain('区域信息必填');
  await press('确定');
  expect(onOk).toHaveBeenCalledWith(expect.objectContaining({ client_remark, buyer_phone: '13800000001' }));
});

test('a picture that the device has lost is named, and no longer sent', async () => {
  const phone = startPhone();
  await phone.files.write('_doc/1.jpg', 'x');
  const wrapper = await mountPage(PictureField, { modelValue: ['_doc/1.jpg', '_doc/2.jpg'] });
  await until(() => expect(phone.toasts).toEqual(['1 个文件已不在本机，请重新添加']));
  expect(wrapper.emitted('update:modelValue')).toEqual([[['_doc/1.jpg']]]);
});

test('tabs show counts, and tell every press', async () => {
  startPhone();
  const stateMap = [
    { label: '全部', value: 'all' },
    { label: '未量尺', value: 2 },
  ];
  const wrapper = await mountPage(ListNavBtns, { value: '2', stateMap, numMap: { all: '0', 2: '12' } });
  expect(wrapper.findAll('button').map((tab) => tab.text())).toEqual(['全部', '未量尺12']);
  await wrapper.find('.is-chosen').trigger('click');
  expect([wrapper.emitted('navClick'), wrapper.emitted('update:value')]).toEqual([[[2]], [[2]]]);
});
