/*
 * Checks that a plan file survives being opened and written again, whole or damaged. The write
 * helper makes the round trip through real JSON text; stored plans must come back complete and
 * without notices, while damaged ones must open, report what they drop and settle into a form that
 * a second round trip leaves unchanged. The damage comes from a seeded Random, so a failing seed
 * can be repeated.
 */
import { buildPlanFile, openPlan, planSession, STORED_PLANS, storedPlan } from '@tests/fixtures/plans';
import { Random } from '@tests/fixtures/Random';
import type { NoticeData } from '@edit/framework/messages/NoticeData';
import { textOf } from '@edit/framework/records/rawValues';
import type { JsonMap } from '@edit/framework/records/VO';
import { beforeEach, describe, expect, test } from 'vitest';

let notices: NoticeData[];
beforeEach(() => {
  notices = planSession();
});

/** The file as it travels. The frame wall is left out: whoever opens a plan reads it with the plan's surroundings. */
function write(file: JsonMap): JsonMap {
  const text = JSON.stringify(openPlan(file).toJSONObject());
  const written = JSON.parse(text) as JsonMap & { resources: JsonMap };
  delete written.resources.frameWalls;
  return written;
}

describe.each(STORED_PLANS)('the stored plan "%s"', (name) => {
  test('keeps all it holds', () => {
    // The written file may hold more than the stored one, but nothing of the stored one may differ
    // or be missing.
    expect(write(storedPlan(name))).toMatchObject(storedPlan(name));
    expect(notices).toEqual([]);
  });

  test('is written the same again', () => {
    const written = write(storedPlan(name));
    expect(write(written)).toEqual(written);
  });
});

const DESIGN = ['vertexes', 'edges', 'areas', 'parts'] as const;

/**
 * Among these are names that plain objects inherit, which a lookup by id could find by accident,
 * and objects whose toString cannot be called, on which String() throws.
 */
const JUNK: readonly unknown[] = [
  null,
  '',
  'x',
  0,
  -1,
  7.5,
  true,
  [],
  {},
  ['x'],
  { id: 'x' },
  '{"a":',
  '[]',
  'constructor',
  'toString',
  'Infinity',
  'NaN',
  1e300,
  { toString: 'x' },
  { toString: null, valueOf: 1 },
];

/** Damages a plan file the way that faulty programs and hands do. */
function damage(file: JsonMap, random: Random): void {
  const pick = <T>(list: readonly T[]): T => random.pick(list)!;
  // Earlier damage may have put junk in place of a whole list, so only real arrays are taken.
  const lists = DESIGN.map((key) => file[key]).filter(Array.isArray) as unknown[][];
  const list = pick(lists.filter((each) => each.length));
  const place = random.between(0, list.length - 1);
  const entry = list[place] as JsonMap;
  // Where no key is found, the ways that need one do nothing.
  const key = typeof entry === 'object' && entry ? pick(Object.keys(entry)) : undefined;
  const ids = lists.flat().map((each) => (each as JsonMap | null)?.id);
  const ways = [
    () => list.splice(place, 1),
    () => list.push(structuredClone(entry)),
    () => (list[place] = pick(JUNK)),
    () => list.reverse(),
    () => key && delete entry[key],
    () => key && (entry[key] = pick(JUNK)),
    () => key && (entry[key] = pick(ids)), // leads somewhere else, or twice to the same id
    () => key && (entry[key] = String(entry[key])),
    () => (list[place] = Object.fromEntries(Object.entries(entry ?? {}).reverse())),
    () => (file[pick(DESIGN)] = pick(JUNK)),
  ];
  pick(ways)();
}

test('2,000 damaged plans open without a crash, lose nothing legible and say what they miss', () => {
  for (let seed = 0; seed < 2000; seed++) {
    const random = new Random(seed);
    const file = storedPlan(STORED_PLANS[seed % 3]!);
    for (let i = 0; i <= seed % 4; i++) damage(file, random);
    // Emptied in place, because the session goes on reporting to this same array.
    notices.length = 0;
    const label = `seed ${seed}`;

    // A copy is opened, so that file stays as it was for the comparison.
    const written = write(structuredClone(file));
    for (const key of DESIGN) {
      const entries = [file[key] ?? []].flat() as (JsonMap | null)[];
      const kept = [written[key] ?? []].flat() as JsonMap[];
      // An entry is lost if it has no id or if its id, compared as text, is not in the written
      // file.
      const lost = entries.filter((entry) => !entry?.id || !kept.some((each) => textOf(each.id) === textOf(entry.id)));
      if (lost.length) expect(notices, `${label}: ${JSON.stringify(lost[0])}`).not.toEqual([]);
    }
    expect(write(written), label).toEqual(written);
  }
}, 180_000);

test('a built plan', () => {
  expect(write(buildPlanFile(100)).parts).toHaveLength(124);
  expect(notices).toEqual([]);
});
