/*
 * Checks glass make-ups, leaves, corner posts and colour sets, mostly where a value depends on
 * another record or on the host. References are resolved through the configuration when they are
 * read, so a record loaded later changes the answer. Two tests run changes inside a journal and
 * undo them, to separate values that belong to the document from those merely derived.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ColorData } from '@edit/catalog/materials/ColorData';
import { ColorUtil } from '@edit/catalog/materials/ColorUtil';
import { MaterialData } from '@edit/catalog/materials/MaterialData';
import { BomData } from '@edit/catalog/products/BomData';
import { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { SchemeCornerData } from '@edit/catalog/schemes/SchemeCornerData';
import { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { SchemeTransferData } from '@edit/catalog/schemes/SchemeTransferData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { Journal } from '@edit/framework/records/Journal';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { catalogConfig } from '../catalogConfig';

let config: DWConfig;
beforeEach(() => void (config = catalogConfig()));

test.each([
  ['"0" stands for none', { default_technics_id: '0', option_technics_ids: ['431', '432'] }, '431'],
  ['a missing one too', { option_technics_ids: ['431'] }, '431'],
  ['without options it stays', { default_technics_id: '0', option_technics_ids: [] }, '0'],
  ['a real one stays', { default_technics_id: '432', option_technics_ids: ['431', '432'] }, '432'],
])('default technics of a make-up: %s', (_rule, raw, id) => {
  // The first option stands in when the default is missing or '0'. With no options there is
  // nothing to take its place, so '0' remains.
  expect(new SchemeGlassData(raw).defaultTechnicsID).toBe(id);
});

test('spacers and areas of a make-up', () => {
  // Outer blanks are cut before splitting at the comma, but the blank after the comma stays in the
  // second entry. A text of blanks gives no entries at all.
  expect(new SchemeGlassData({ hollowThickness: ' 6A, 6A ' }).hollowThicknesses).toEqual(['6A', ' 6A']);
  expect(new SchemeGlassData({ hollowThickness: ' ' })).toMatchObject({ hollowThicknesses: [], layers: null });
  expect(new SchemeGlassData({})).toMatchObject({ acreageAutofitable: false, fitArea: '0-0' });
});

test('a leaf finds its transfer once that is loaded, and a transfer read again keeps its templates', () => {
  const leaf = new SchemeLeafData({ conver_id: '11401' });
  expect(leaf.transfer).toBeNull();
  const transfer = new SchemeTransferData({ id: '11401' });
  config.scheme.transfers.set('11401', transfer);
  expect(leaf.transfer).toBe(transfer);
  const { templates } = transfer;
  transfer.parse({ id: '11401', num_edges: 3 });
  // Reading the record again must keep the same templates array, since other objects may already
  // refer to its entries.
  expect(transfer.templates).toBe(templates);
  // The type decides where to search: the id is loaded as a transfer, so asking for it as a fan
  // finds nothing.
  expect(SchemeUtil.retrieveData('11401', 'fan')).toBeNull();
});

describe('a corner post of a series', () => {
  test('answers for itself until its corner is loaded', () => {
    const post = new SchemeBomCornerData({ id: '711', corner_id: '71', packLabel: 2 });
    // While corner 71 is not loaded, the post falls back on defaults such as angle 90 and an empty
    // label.
    expect(post).toMatchObject({ label: '', angle: 90, angleLock: 1, shape: 'corner_v', packLabel: '方通' });
    post.orderOptionsSetted = true;
    config.scheme.corners.set('71', new SchemeCornerData({ id: '71', turn_name: '直拼', turn_angle: 180 }));
    config.scheme.bomCorners.set('711', post);
    // From now on the corner's values show through: its angle of 180 replaces 90. The flag reads
    // false although it was set on the post before, as the corner's own options were never
    // assigned.
    expect(post).toMatchObject({ label: '直拼', angle: 180, multiColor: true, orderOptionsSetted: false });
    expect(SchemeUtil.retrieveBomCornerByCornerID(71)).toBe(post);
  });

  test('its options by variable survive the undo of the command that first asked for them', () => {
    const corner = new SchemeCornerData({ multi_color: 1 });
    corner.orderOptions = [{ variable: 'zjgb' } as never];
    // The map is first asked for inside the recorded command. If filling it were recorded as a
    // change, undo would take the entries away and the lookup below would find nothing.
    Journal.record(() => void corner.orderOptionMap).undo();
    expect(corner.orderOptionMap.get('zjgb')).toBe(corner.orderOptions[0]);
    // The raw value 1 means a single colour here, so multiColor is false; the corner above,
    // without this field, gives true.
    expect(corner).toMatchObject({ multiColor: false, orderOptionsSetted: true });
  });
});

describe('a colour set', () => {
  // Runs after the outer beforeEach, so both colours enter the fresh configuration of the current
  // test.
  beforeEach(() => {
    for (const [id, colorname] of [
      ['31', '白'],
      ['32', '灰'],
    ] as const)
      config.material.list.set(id, new MaterialData({ id, colorname }));
  });

  test.each([
    ['a frame in one colour', { code: 'frame', multiColor: false }, { aID: '31', bID: '32' }, '31', '白'],
    ['a frame in two', { code: 'frame', multiColor: true }, { aID: '31', bID: '32' }, '31,32', '白-灰'],
    ['a frame without an outdoor colour', { code: 'frame', multiColor: true }, { aID: '31' }, '31', '白'],
    ['a post without one keeps the place', { code: 'corner', colorType: 'AB' }, { aID: '31' }, '31,1', '白-光身料'],
    ['a post seen from outside', { code: 'corner', colorType: 'B' }, { aID: '31', bID: '32' }, '32', '灰'],
  ])('%s', (_rule, host, raw, ids, lables) => {
    // The host decides which sides count. A one-colour frame ignores bID and gives '31', and a
    // two-colour frame gives '31,32'. A post of type AB without bID fills the second place with 1,
    // so the pair stays complete, while a frame just leaves it out.
    const color = new ColorData(raw);
    color.host = host as never;
    expect(color).toMatchObject({ ids, lables });
  });

  test('starts as the series says, with a copy of its own', () => {
    const bom = new BomData({ id: '11' });
    config.bom.data = bom;
    expect(ColorUtil.createData().toJSONObject()).toEqual({ aID: null, bID: null, zID: null });
    bom.materialsA = [config.material.list.get('32')!];
    // With no default colour set, the first indoor material of the series is taken.
    expect(ColorUtil.createData().a?.label).toBe('灰');
    bom.defaultColor = new ColorData({ aID: '31' });
    // Changing the new set must not reach the default of the series, which later parts start from;
    // hence it has to be a copy.
    ColorUtil.createData().aID = '32';
    expect(bom.defaultColor.aID).toBe('31');
  });

  test('undo puts back a colour and its mark', () => {
    const color = new ColorData({ aID: '31' });
    // Set before recording starts, so that true is the state to which undo must return.
    color.colorInvalidA = true;
    const journal = Journal.record(() => {
      color.a = config.material.list.get('32')!;
      color.colorInvalidA = false;
    });
    expect([color.aID, color.colorInvalidA]).toEqual(['32', false]);
    journal.undo();
    // One undo reverts both changes of the command, so the colour 31 never appears without its
    // mark.
    expect([color.a?.id, color.colorInvalidA]).toEqual(['31', true]);
  });
});
