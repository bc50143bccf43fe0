import { expect, test } from 'vitest';
import { placeRow } from '@phone/comm/orders/cardInfo';
import { colourOf } from '@phone/comm/orders/detailInfo';

test.each([
  ['a plan by itself', undefined, ['云栖路28号']],
  ['one place, once with its region', ['云栖路28号', '东岚省 云栖路28号', ''], ['云栖路28号']],
  ['two houses of an estate', ['3栋201', '13栋201'], ['3栋201', '等', '2处']],
  ['two places', ['云栖路28号', '云栖路 28号', '滨湖路10号'], ['云栖路28号', '等', '2处']],
])('the card of a project says that its windows go to several places: %s', (_what, places, shown) => {
  const group = places?.map((project_address, i) => ({ id: String(i), project_address }));
  const plan = { id: '0', project_address: places?.[0] ?? '云栖路28号', same_level_projects: group };
  expect(placeRow(plan).slice(1)).toEqual(shown);
  if (shown.length > 1)
    expect(placeRow({ ...plan, project_address: '' }).slice(1), 'also where its own has none').toEqual(shown);
  expect(placeRow({ ...plan, same_level_projects: group?.map((one) => ({ ...one, is_del: '1' })) })).toHaveLength(2);
});

test.each([
  ['木纹咖', '哑光白', '木纹咖（哑光白）'],
  ['哑光白', '哑光白', '哑光白'],
  ['', '哑光白', '哑光白'],
  ['木纹咖', '', '木纹咖'],
])('a window called "%s" and made in "%s" says so', (user_color, color_name, shown) => {
  expect(colourOf({ color_name, user_color })).toBe(shown);
});
