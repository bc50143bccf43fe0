/*
 * Checks that parts made from the catalog stay tied to their templates and begin with the right
 * values. The first test builds real parts from the demo schemes and walks through their children.
 * The second makes one part for each string code from a single raw component and compares its
 * written form with a table of expected values.
 */
import { beforeAll, expect, test } from 'vitest';
import { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { openSession } from '@tests/fixtures/session';

beforeAll(() => {
  openSession();
  loadDemoCatalog();
});

/**
 * Lists a part followed by its descendants, depth first. A part whose children are null or absent
 * counts as a leaf of the tree.
 */
const family = (part: PartData): PartData[] => [
  part,
  ...((part as { children?: readonly PartData[] | null }).children ?? []).flatMap(family),
];

test('every part made from a scheme finds its template again', () => {
  const { bomCorners, frames, leafs, sticks } = DWConfig.instance.scheme;
  const schemes = [frames, sticks, leafs, bomCorners].flatMap((map): readonly SchemePartData[] => map.toArray());
  const codes = new Set<string>();
  for (const scheme of schemes)
    for (const part of family(PartUtil.createData(scheme.part!))) {
      codes.add(part.code);
      // A part without a template yields undefined and fails here, with the scheme and the part
      // named in the message.
      expect(part.template?.code, `${scheme} ${part}`).toBe(part.code);
    }
  // The number of different codes shows that the schemes really produced such a variety of parts;
  // a kind that silently stopped being built would lower it.
  expect(codes.size).toBe(17);
});

const BAR = { joinBudget: true, millTenon: 1, track: 1, profileID: '101' };
/**
 * Expected values by part code, matched as a subset, so an empty entry checks nothing beyond the
 * code. Some differ from the component on purpose: frame bars start on track 1 although it says 2,
 * a stick bar gets position T_0 instead of K_2, and a corner has angle 90 although turn_angle is
 * 135.
 */
const FIRST_VALUES: Readonly<Record<string, JsonMap>> = {
  frame: { plateID: 'P', editTime: 5 },
  leaf: { type: '1', shape: 'square', plateID: 'P', numTracks: 1 },
  fan: { templateID: 'T', split: '1', track: '2', openMode: 201, type: 1 },
  transfer: { track: 2 },
  stick: { plateID: 'P' },
  stickFan: {},
  corner: { angle: 90, lock: 2, width: 80, length: 60, multiColor: true },
  section_frame: { ...BAR, position: 'K_2' },
  section_frame_access: { ...BAR, position: 'K_2' },
  section_stick: { ...BAR, position: 'T_0' },
  section_stick_access: { ...BAR, position: 'K_2' },
  section_stick_fan: BAR,
  section_stick_fan_batten: BAR,
  section_stick_fan_access: BAR,
  section_corner: BAR,
  section_transfer: { ...BAR, track: 2, position: 'K_2' },
  section_transfer_access: { ...BAR, track: 2, position: 'K_2' },
  section_fan: { ...BAR, track: 2, split: 1, moveFollow: true },
  section_fan_access: { ...BAR, track: 2, split: 1, moveFollow: true },
  section_batten: { ...BAR, track: 2, split: 1, moveFollow: true },
  glass: { split: 1, track: 2, glassID: '421', technicsID: '431', layers: [{ profileID: '411' }, { index: 2 }] },
  yarn: { split: 1, track: 2, profileID: '441' },
  gauze: { split: 1, track: 2, profileID: '451' },
  metal_frame: { position: 'K_2', orient: 1, type: 1, joinBudget: true, bindNumber: 'SZL' },
  metal_fan: { position: 'K_2', orient: 1, split: '1', track: '2', profileID: '601' },
  // Without a template: the first is built by its frame, the second stays a plain part.
  section_sill: {},
  section_corner_access: {},
};

test.each(Object.values(PartCode).filter((code) => typeof code === 'string'))(
  'a new %s has its first values',
  (code) => {
    // One record serves all codes, so it carries the fields of many kinds at once. For example,
    // frame, leaf and stick each take their plateID 'P' from a different field. Only glass needs
    // another id, since it becomes the glassID.
    const component: JsonMap = {
      id: code === PartCode.GLASS ? '421' : 'T',
      mpart_id: 'N',
      number: 'SZL',
      edit_time: 5,
      leaf_order: 1,
      tframe_code: 'P',
      tleafall_id: 'P',
      tstick_id: 'P',
      leafall_type: '1',
      leaf_type: 1,
      tracksNum: 1,
      tracks_order: 2,
      track: 2,
      position_code: 'K_2',
      move_follow: 1,
      plane_opening_code: 201,
      orient: 1,
      turn_type: 2,
      turn_angle: 135,
      turn_w: 80,
      turns_w: 60,
      default_profile_id: '101',
      default_yarn_id: '441',
      default_gauze_id: '451',
      default_metal_id: '601',
    };
    const scheme = new SchemeBomCornerData({ id: 'S', corner_id: '71' });
    // A code without an entry in DATAS gives no template, and the part is then created from its
    // bare code.
    const template = TemplateUtil.DATAS[code] && TemplateUtil.createPart(component, scheme, '', code);
    const part = PartUtil.createData(template || { code });
    // Comparing the written form covers what would be stored, not just what the getters answer.
    expect(part.toJSONObject()).toMatchObject({ code, ...FIRST_VALUES[code] });
  },
);
