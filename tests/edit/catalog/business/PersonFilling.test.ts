import { insertRegion } from '@edit/catalog/business/insertRegion';
import { PersonFilling } from '@edit/catalog/business/PersonFilling';
import { expect, test } from 'vitest';

const EMPTY = { name: '', tel: '', region: '', community: '', address: '' };
type Person = typeof EMPTY;
const HUANG = { name: '黄启明', tel: '130-1', region: '湖东区', community: '东岸别墅', address: '东岸路8号' };
const CUI = { ...EMPTY, name: '崔敏', tel: '130-2' };
const SUN = { name: '孙立群', tel: '130-6', region: '湖东区', community: '云栖雅苑', address: '云栖路28号' };
const NEW_FLAT = { address: '滨河新城7栋902' };
const LOST = '“滨河新城7栋902”已换成“黄启明”的资料';

type Step = Partial<Person> | { choose: Person; keepsTel?: boolean } | 'let go';

/** @returns what the form says in the end, and what the user has read last */
function fill(given: Person, steps: readonly Step[]): [Person, string] {
  const filling = new PersonFilling({
    name: 'name',
    tel: 'tel',
    region: 'region',
    community: 'community',
    address: 'address',
  });
  filling.begin(given);
  let [form, read] = [given, ''];
  for (const step of steps) {
    if (step === 'let go') form = filling.letGo(form);
    else if ('choose' in step) ({ texts: form, notice: read } = filling.choose(form, step.choose, step.keepsTel));
    else form = { ...form, ...step };
  }
  return [form, read];
}

test.each<[string, Person, Step[], Person, string?]>([
  [
    'an address that was typed first stays',
    EMPTY,
    [NEW_FLAT, { choose: HUANG }],
    { ...HUANG, community: '', ...NEW_FLAT },
  ],
  [
    'so does one for a name that was begun',
    EMPTY,
    [{ name: '黄', ...NEW_FLAT }, { choose: HUANG }],
    { ...HUANG, community: '', ...NEW_FLAT },
  ],
  [
    'a community without an address gives way',
    EMPTY,
    [{ community: '梧桐里' }, { choose: HUANG }],
    HUANG,
    '“梧桐里”已换成“黄启明”的资料',
  ],
  ['what isn’t known of the next one is empty', SUN, [{ choose: CUI }], CUI],
  ['what was typed for another one isn’t theirs', SUN, [NEW_FLAT, { choose: HUANG }], HUANG, LOST],
  ['nor when their name is typed over the other', SUN, [NEW_FLAT, { name: '黄' }, { choose: HUANG }], HUANG, LOST],
  [
    'a mistaken choice leaves nothing behind',
    EMPTY,
    [{ ...CUI, ...NEW_FLAT }, { choose: HUANG }, { choose: CUI }],
    { ...CUI, ...NEW_FLAT },
    '',
  ],
  [
    'who is let go of leaves nothing behind',
    SUN,
    [NEW_FLAT, { choose: HUANG }, 'let go'],
    { ...SUN, ...NEW_FLAT },
    LOST,
  ],
  ['who was gone on with stays', SUN, [{ choose: HUANG }, NEW_FLAT, 'let go'], { ...HUANG, ...NEW_FLAT }],
  [
    'another plan of theirs doesn’t replace what was typed',
    EMPTY,
    [{ choose: SUN }, NEW_FLAT, { choose: { ...SUN, address: '云栖路30号' } }],
    { ...SUN, ...NEW_FLAT },
  ],
  [
    'a number that was typed gives way to that of who is chosen',
    EMPTY,
    [{ name: '孙立群', tel: '139-9' }, { choose: SUN }],
    SUN,
    '“139-9”已换成“孙立群”的资料',
  ],
  [
    'but not to that of their former plan',
    EMPTY,
    [
      { name: '孙立群', tel: '139-9' },
      { choose: SUN, keepsTel: true },
    ],
    { ...SUN, tel: '139-9' },
  ],
  [
    'a plan for nobody takes nothing that was typed',
    EMPTY,
    [{ ...CUI, ...NEW_FLAT }, { choose: EMPTY }],
    { ...CUI, ...NEW_FLAT },
  ],
  [
    'the record as it was stored is no other choice',
    SUN,
    [NEW_FLAT, { choose: { ...SUN, ...NEW_FLAT } }],
    { ...SUN, ...NEW_FLAT },
  ],
])('%s', (_rule, given, steps, form, notice = '') => {
  expect(fill(given, steps)).toEqual([form, notice]);
});

const LAKE = ['东岚省', '岚城市', '湖东区', '江湾里'];
const HILL = ['东岚省', '岚城市', '山前区', ''];

test.each([
  ['nothing', '', LAKE, '东岚省-岚城市-湖东区-江湾里'],
  ['street and flat', '江湾路3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 江湾路3号1201'],
  ['the same', '东岚省-岚城市-湖东区-江湾里 3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 3号1201'],
  ['another region', '东岚省 岚城市 山前区 3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 3号1201'],
  ['one with a community', '东岚省-岚城市-湖东区-江湾里 3号1201', HILL, '东岚省-岚城市-山前区 3号1201'],
  [
    'a street named after its district',
    '东岚省-岚城市-湖东区-江湾里路3号',
    LAKE,
    '东岚省-岚城市-湖东区-江湾里 江湾里路3号',
  ],
])('a region that is put before %s', (_what, address, names, expected) => {
  expect(insertRegion(address, names, '-', LAKE, HILL)).toBe(expected);
});
