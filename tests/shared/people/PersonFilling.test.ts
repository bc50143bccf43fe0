import { insertRegion } from '@shared/people/insertRegion';
import { PersonFilling } from '@shared/people/PersonFilling';
import { expect, test } from 'vitest';

const EMPTY = { name: '', tel: '', region: '', community: '', address: '' };
type Person = typeof EMPTY;
const CUI = { ...EMPTY, name: '崔敏', tel: '13000000102' };
const SUN = { name: '孙立群', tel: '13000000106', region: '湖东区', community: '云栖雅苑', address: '云栖路28号' };
const HUANG = { name: '黄启明', tel: '13000000110', region: '湖东区', community: '东岸别墅', address: '东岸路8号' };
const FLAT = { address: '滨河新城7栋902' };
const NEW_TEL = { name: SUN.name, tel: '13900000009' };

type Step = Partial<Person> | { choose: Person } | 'let go';

/** @param own the form's record @returns what the form says in the end, and what stands below telephone and address */
function fill(own: Person, steps: readonly Step[]): [Person, string[]] {
  const filling = new PersonFilling({
    name: 'name',
    tel: 'tel',
    region: 'region',
    community: 'community',
    address: 'address',
  });
  filling.begin(own, true);
  let form = own;
  for (const step of steps) {
    if (step === 'let go') form = filling.letGo(form);
    else if ('choose' in step) form = filling.choose(form, step.choose);
    else form = { ...form, ...step };
  }
  return [form, Object.values(filling.notes(form)).filter(Boolean)];
}

test.each<[string, Person, Step[], Person]>([
  // typed, then chosen
  ['an address stays', EMPTY, [FLAT, { choose: HUANG }], { ...HUANG, community: '', ...FLAT }],
  [
    'with a name that was begun',
    EMPTY,
    [{ name: '黄', ...FLAT }, { choose: HUANG }],
    { ...HUANG, community: '', ...FLAT },
  ],
  ['a number of theirs stays', EMPTY, [NEW_TEL, { choose: SUN }], { ...SUN, ...NEW_TEL }],
  ['nobody takes nothing away', EMPTY, [{ ...CUI, ...FLAT }, { choose: EMPTY }], { ...CUI, ...FLAT }],
  // the record of a plan or an order, then chosen
  [
    'where it goes stays',
    { ...HUANG, region: '', community: '', ...FLAT },
    [{ choose: HUANG }],
    { ...HUANG, community: '', ...FLAT },
  ],
  ['somebody else brings all of theirs', SUN, [{ choose: HUANG }], HUANG],
  ['also what isn’t known', { ...SUN, address: '' }, [{ choose: CUI }], CUI],
  ['and nothing that was typed for another', SUN, [FLAT, { choose: HUANG }], HUANG],
  ['nor when their name is typed over it', SUN, [FLAT, { name: '黄' }, { choose: HUANG }], HUANG],
  // chosen, then chosen
  [
    'a mistake leaves nothing behind',
    EMPTY,
    [{ ...CUI, ...FLAT }, { choose: HUANG }, { choose: CUI }],
    { ...CUI, ...FLAT },
  ],
  ['the last choice counts', EMPTY, [{ choose: SUN }, { choose: HUANG }, { choose: CUI }], CUI],
  [
    'what was typed between stays',
    EMPTY,
    [{ choose: SUN }, FLAT, { choose: { ...SUN, address: '栖霞街1号' } }],
    { ...SUN, ...FLAT },
  ],
  // chosen, then let go
  ['all is as before', SUN, [FLAT, { choose: HUANG }, 'let go'], { ...SUN, ...FLAT }],
  ['unless the user has gone on', EMPTY, [{ choose: HUANG }, FLAT, 'let go'], { ...HUANG, ...FLAT }],
])('%s', (_rule, own, steps, form) => {
  expect(fill(own, steps)).toEqual([form, []]);
});

test.each<[string, Person, Step[], string[]]>([
  ['has the first one’s telephone and place', SUN, [{ name: '黄启明' }], ['“孙立群”的手机', '“孙立群”的地址']],
  ['has the place of who was chosen', EMPTY, [{ choose: SUN }, { ...NEW_TEL, name: '黄启明' }], ['“孙立群”的地址']],
  ['has their own', SUN, [{ ...HUANG }], []],
  ['is the same, with the whole name', { ...SUN, name: '孙' }, [{ name: SUN.name }], []],
  ['is the first one', EMPTY, [SUN], []],
])('whoever is typed in %s', (_who, own, steps, notes) => {
  expect(fill(own, steps)[1]).toEqual(notes);
});

const LAKE = ['东岚省', '岚城市', '湖东区', '江湾里'];
const HILL = ['东岚省', '岚城市', '山前区', ''];

test.each([
  ['nothing', '', LAKE, '东岚省-岚城市-湖东区-江湾里'],
  ['street and flat', '江湾路3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 江湾路3号1201'],
  ['the same', '东岚省-岚城市-湖东区-江湾里 3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 3号1201'],
  ['another region', '东岚省 岚城市 山前区 3号1201', LAKE, '东岚省-岚城市-湖东区-江湾里 3号1201'],
  ['one with a community', '东岚省-岚城市-湖东区-江湾里 3号1201', HILL, '东岚省-岚城市-山前区 3号1201'],
  ['a street named after it', '东岚省-岚城市-湖东区-江湾里路3号', LAKE, '东岚省-岚城市-湖东区-江湾里 江湾里路3号'],
])('a region that is put before %s', (_what, address, names, expected) => {
  expect(insertRegion(address, names, '-', LAKE, HILL)).toBe(expected);
});
