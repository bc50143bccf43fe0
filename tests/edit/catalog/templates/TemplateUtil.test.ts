import { beforeEach, describe, expect, test, vi } from 'vitest';
import { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import type { TemplateCornerData } from '@edit/catalog/templates/TemplateCornerData';
import { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import { TemplateMetalFrameData } from '@edit/catalog/templates/TemplateMetalFrameData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { catalogConfig } from '../catalogConfig';

beforeEach(() => void catalogConfig());

/** A scheme with one template for each component. */
function fill<T extends SchemePartData>(scheme: T, code: string, ...components: JsonMap[]): T {
  for (const component of components) scheme.templates.push(TemplateUtil.createPart(component, scheme, '', code)!);
  return scheme;
}

describe('finding a template', () => {
  const frame = () =>
    fill(
      new SchemeFrameData({ id: 'F' }),
      'section_frame',
      { id: 'k0', mpart_id: 'KZL', position_code: 'K_0' },
      { id: 'k1', mpart_id: 'KZL', position_code: 'K_1' },
      { id: 'unplaced', mpart_id: '12' },
    );

  test.each([
    ['the number after the last "_" alone decides', 'KZL', 'S_1', 'k1'],
    ['no position is edge 0', 'KZL', '', 'k0'],
    ['edge -1 is no edge', 'KZL', '-1', undefined],
    ['a position without a number is nowhere', 'KZL', 'K_left', undefined],
    ['a component without a position stands at edge 0', 12, 'K_0', 'unplaced'],
  ])('%s', (_rule, number, position, id) => {
    expect(TemplateUtil.retrieveData(frame(), 'section_frame', number, 1, position)?.id).toBe(id);
  });

  test('bars of a mullion are found at any position', () => {
    const stick = fill(new SchemeStickData({ id: 'T' }), 'section_stick', { mpart_id: 'TZL', position_code: 'T_3' });
    expect(stick.templates[0]).toMatchObject({ position: 'T_0' });
    expect(TemplateUtil.retrieveData(stick, 'section_stick', 'TZL', 1, 'T_2')).toBe(stick.templates[0]);
  });

  test('what belongs to a sash needs its split and its track', () => {
    const sash = { mpart_id: 'SZL', position_code: 'S_0' };
    const leaf = fill(
      new SchemeLeafData({ id: 'L' }),
      'section_fan',
      { ...sash, id: 'lost', tracks_order: 1 },
      { ...sash, id: '1/1', leaf_order: 1, tracks_order: '1' },
      { ...sash, id: '2/1', leaf_order: 2, tracks_order: 1 },
      { ...sash, id: '1/2', leaf_order: 1, tracks_order: 2 },
    );
    const find = (track?: number, split?: number) =>
      TemplateUtil.retrieveData(leaf, 'section_fan', 'SZL', track, 'S_0', split)?.id;
    expect([find(), find(1, 2), find(2, 1), find(2, 2), find(1, NaN)]).toEqual([
      '1/1',
      '2/1',
      '1/2',
      undefined,
      undefined,
    ]);
  });

  test('templates added later are found too', () => {
    const scheme = frame();
    expect(TemplateUtil.retrieveData(scheme, 'metal_frame', 'KWJ')).toBeNull();
    fill(scheme, 'metal_frame', { id: 'lock', mpart_id: 'KWJ' });
    expect(TemplateUtil.retrieveData(scheme, 'metal_frame', 'KWJ')?.id).toBe('lock');
  });
});

describe('building a template', () => {
  test('the part code follows from the component number', () => {
    const scheme = new SchemeFrameData({ id: 'F' });
    const codes = [
      TemplateUtil.createPart({ mpart_id: 'KZL' }, scheme)!.code,
      TemplateUtil.createPart({ mpart_id: 'KZL' }, scheme, '', '', true)!.code,
      TemplateUtil.createPart({ mpart_id: 'PSB' }, scheme)!.code,
    ];
    expect(codes).toEqual(['section_frame', 'section_frame_access', 'section_frame_access']);
  });

  test('a component without a template is reported and left out', () => {
    const tip = vi.fn();
    ReferLogics.instance = { notice: { tip } } as never;
    const corner = new SchemeBomCornerData({ id: '711' });
    expect(TemplateUtil.createPart({ mpart_id: 'XX', mpart_name: '盖板' }, corner, 'corner')).toBeNull();
    expect(tip.mock.calls[0]![0].message).toContain('盖板');
  });

  test('a sash mullion takes the number of its design, a corner the colours of its post', () => {
    const mullion = TemplateUtil.createPart(
      { mpart_id: 'MSZT', mullion_code: 'M7' },
      new SchemeStickFanData({ id: 'M' }),
    );
    expect(mullion!.number).toBe('M7');
    const post = Object.defineProperty(new SchemeBomCornerData({ id: '711' }), 'multiColor', { value: true });
    const corner = TemplateUtil.createPart(
      { mpart_id: 'MZJ', multiColor: false },
      post,
      'corner',
    ) as TemplateCornerData;
    expect([corner.multiColor, corner.schemeType]).toEqual([true, 'bomCorner']);
  });

  test('joints, expressions and operations of a bar', () => {
    const bar = TemplateUtil.createPart(
      {
        mpart_id: 'KZL',
        lap_a: { mpart_id: 'KZL', position_code: 'K_3', type: '45A', line: 'XQS' },
        expressions: { statement: '(K_KUAN>=1200)?103: DEF' },
        proceession: [],
      },
      new SchemeFrameData({ id: 'F' }),
    ) as TemplateSectionData;
    expect(bar.lapA).toMatchObject({ number: 'KZL', index: 3, type: '45A', line: 'XQS' });
    expect(bar.lapB.data).toEqual({});
    expect(bar.expressions).toHaveLength(1);
    expect(bar.expressions![0]).toMatchObject({ truth: '103', falsity: 'DEF', condition: { value: '1200' } });
    expect(bar.crafts).toBeNull();
    expect(bar.clone().lapA.type).toBe('45A');
  });
});

test('a template moved to another parent stands below that one alone', () => {
  const scheme = fill(new SchemeLeafData({ id: 'L' }), 'fan', { id: '1' }, { id: '2' });
  fill(scheme, 'section_fan', { id: 'bar' });
  const [first, second, bar] = scheme.templates as [never, never, TemplateSectionData] & { children: unknown[] }[];
  bar.parent = first;
  bar.parent = second;
  expect([(first as { children: [] }).children, (second as { children: [] }).children]).toEqual([[], [bar]]);
});

test('what may be chosen is named by texts, also where the catalog sends numbers', () => {
  const [layer, metal] = [new TemplateLayerData({ option_glass_ids: [411, '412'] }), new TemplateMetalFrameData()];
  expect([layer.optionIDs, metal.optionIDs]).toEqual([['411', '412'], []]);
});
