/*
 * Checks what the kinds of part, and walls, keep when they are read, changed, copied, saved and
 * opened again. Most tests build a raw record, enter it in an empty plan through addPart, and
 * compare either its computed properties or the JSON it writes. Areas from addArea supply the
 * edges and sizes that some parts measure themselves by; their sides 0 to 3 are left, top, right
 * and bottom. Journal.record wraps the changes whose undo has to restore a value. The global
 * configuration holds the catalog and settings, so tests write to it before they read the part.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { WallData } from '@edit/document/walls/WallData';
import { Journal } from '@edit/framework/records/Journal';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { addArea, addPart, openPlan } from './openPlan';

let plan: ProjectData;
beforeEach(() => {
  plan = openPlan();
});

/** What a part is after it was saved and opened again. */
function reopened<T extends { toJSONObject(): JsonMap }>(part: T): T {
  // Going through JSON text gives what a file would hold: undefined values vanish and no object is
  // shared with the original. The result is only created, not registered, so the original keeps
  // its place in the plan.
  return PartUtil.createData(JSON.parse(JSON.stringify(part.toJSONObject())) as JsonMap) as never;
}

test('every kind of part keeps what it was read with, unknown keys included', () => {
  addArea('a', 1000, 1500);
  const codes = Object.keys(PartUtil.DATAS).filter(Boolean);
  // The count guards the loop below: a kind added to or lost from the table fails here instead of
  // silently changing what is covered.
  expect(codes.length).toBe(26);
  for (const code of [...codes, 'section_corner_access', 'of a later version']) {
    const raw = {
      id: `id of ${code}`,
      code,
      label: '甲',
      track: 2,
      position: 'K_2',
      visible: false,
      later: { a: [1] },
    };
    const once = addPart({ ...raw, areaID: 'a', edgeID: 'ae1' }).toJSONObject();
    // Only a subset is compared, because a part may add defaults to what it read. The next check
    // is strict: reading and writing its own output once more must change nothing.
    expect(once, code).toMatchObject(raw);
    expect(PartUtil.createData(once).toJSONObject(), code).toEqual(once);
  }
});

test('a copy has all that its original has, and shares nothing with it', () => {
  const raws: JsonMap[] = [
    { code: 'section_fan', lapA: { type: '45A' }, ruler: { offset: 5 } },
    { code: 'glass', layers: [{ index: 1, profileID: '5' }], holeInfo: "[{'left':5}]", sapwoodIDs: { 0: '3' } },
    { code: 'fan', fillRails: [{ index: 1, layers: { index: 1 } }], strutRails: { index: 1 } },
    { code: 'frame', colors: { aID: '1' }, rulerLeafH: { partID: '1' }, bordure: { holeWidth: 5 }, arcInfo: '{"a":1}' },
    { code: 'corner', colors: { aID: '1' }, ruler: { offset: 5 } },
    { code: 'metal_fan', position: '-1', rulerOffset: { offset: 5 } },
  ];
  for (const raw of raws) {
    const part = addPart(raw);
    // Taken before the copy exists, so the last check in the loop also notices if cloning itself
    // altered the original.
    const before = part.toJSONObject();
    const copy = part.clone();
    expect(copy.toJSONObject(), part.code).toEqual(before);
    copy.label = 'another';
    expect(part.toJSONObject(), part.code).toEqual(before);
  }
  const metal = addPart<PartMetalFanData>({ code: 'metal_fan' });
  // An offset that nobody chose must stay marked as default in the copy, or it would count as a
  // height set by the user.
  expect(metal.clone().offsetDefault).toBe(true);
});

describe('frame', () => {
  const frame = (raw: JsonMap): PartFrameData => addPart({ id: 'f', code: 'frame', ...raw });

  test.each([
    ['one ruler, stored bare', { partID: '1', offset: 5 }, { partID: '1', offset: 5 }],
    ['one ruler, stored as a list', [{ partID: '1' }], [{ partID: '1' }]],
    [
      'two rulers for one leaf: the later counts',
      [{ partID: '1' }, { partID: '1', offset: 7 }],
      [{ partID: '1', offset: 7 }],
    ],
  ])('%s', (_case, stored, written) => {
    // The form read is the form written: a bare ruler stays bare and a list stays a list. Rulers
    // are keyed by partID, so a second one for leaf 1 replaces the first.
    expect(frame({ rulerLeafH: stored }).toJSONObject().rulerLeafH).toEqual(written);
  });

  test('what was taken from a frame leaves no trace in its file', () => {
    const data = frame({ rulerLeafH: [{ partID: '1' }], bordure: { holeWidth: 900 }, hangingFeet: { height: '30' } });
    data.rulerLeafH.delete('1');
    data.bordure = null;
    data.hangingFeet = null;
    const json = data.toJSONObject();
    for (const key of ['rulerLeafH', 'bordure', 'hangingFeet']) expect(json).not.toHaveProperty(key);
    // The arc is stored as a JSON text inside the record, so no arc is written as the string null,
    // unlike the keys above, which disappear.
    expect(json.arcInfo).toBe('null');
  });

  test('an elevation arc that is no JSON opens as none', () => {
    // Broken text must give null and not throw, or the whole frame could not be opened.
    expect(frame({ arcInfo: "{'angle" }).arcInfo).toBeNull();
    expect(frame({ arcInfo: '{"angle":1}' }).arcInfo).toEqual({ angle: 1 });
  });

  test('measures its area', () => {
    addArea('a', 1234, 1000);
    const data = frame({ areaID: 'a' });
    // Width and height are multiplied and divided by a million: 1234 × 1000 gives 1.234.
    expect([data.width, data.height, data.acreage, data.accurateAcreage]).toEqual([1234, 1000, 1.234, 1.234]);
  });
});

describe('corner post', () => {
  const corner = (raw: JsonMap): PartCornerData =>
    addPart({ id: 'c', code: 'corner', width: 100, length: 60, height: 2000, ...raw });

  // The thickness is the sum of the faces that count, and the acreage is that sum times the height
  // over a million. Both faces give 100 + 60 = 160 and 160 × 2000 / 1000000 = 0.32; at 180 degrees
  // only the length of 60 is left, which gives 0.12. A negative angle is turned into its positive
  // equal, so -90 becomes 270.
  test.each([
    ['both faces', {}, 90, 160, 0.32],
    ['straight on: only face B', { angle: 180 }, 180, 60, 0.12],
    ['face A by choice', { acreageType: 1 }, 90, 100, 0.2],
    ['no face', { acreageType: 0 }, 90, 0, 0],
    ['a negative angle', { angle: -90 }, 270, 160, 0.32],
  ])('%s', (_case, raw, angle, thickness, acreage) => {
    const data = corner(raw);
    expect([data.angle, data.thickness, data.acreage]).toEqual([angle, thickness, acreage]);
  });

  test('its box lies across its edge', () => {
    addArea('a', 800, 1000);
    // Edge ae0 is the left side at x = 0, so a length of 80 reaches from -40 to 40. The box is
    // 1000 high like the edge, not 2000 like the post.
    const box = corner({ shape: 'corner_v', edgeID: 'ae0', acreageType: 2, length: 80 }).bounds!;
    expect([box.left, box.top, box.width, box.height]).toEqual([-40, 0, 80, 1000]);
  });
});

describe('bar', () => {
  const bar = (raw: JsonMap): PartSectionFrameData => addPart({ id: 's', code: 'section_frame', ...raw });

  test('a joint that was removed stays away, and undo brings it back', () => {
    const data = bar({ lapA: { type: '45A' }, lapB: { type: '90A' } });
    // A joint knows which end of the bar it belongs to: lapA is the start, lapB is not.
    expect(data.lapA!.start && !data.lapB!.start).toBe(true);
    const edit = Journal.record(() => (data.lapA = null));
    // The removal has to survive saving: on opening, the bar must not make a new joint in place of
    // the missing one.
    expect(reopened(data).lapA).toBeNull();
    edit.undo();
    expect(reopened(data).lapA!.type).toBe('45A');
  });

  test('a joint meets the neighbour that the catalog names, until it is told to meet nothing', () => {
    addArea('a', 800, 1000);
    const first = bar({ edgeID: 'ae0', lapA: {}, lapB: {} });
    // Edge ae0 runs from the bottom left corner to the top left one. Side 3 therefore meets it at
    // its start and side 1 at its end, which makes them the neighbours of lapA and lapB.
    const [before, after] = [3, 1].map((side) =>
      addPart({ code: 'section_frame', number: 'KZL', edgeID: `ae${side}` }),
    );
    // An own property hides the template that the catalog would give, so no design is needed. Both
    // joints look for the same number, so only the end of the bar can tell the two neighbours
    // apart.
    Object.defineProperty(first, 'template', { value: { lapA: { number: 'KZL' }, lapB: { number: 'KZL' } } });
    expect([first.lapA!.part, first.lapB!.part]).toEqual([before, after]);
    // Null is a choice of its own here: it stops the search by catalog number and is not the same
    // as a joint that was never set.
    const edit = Journal.record(() => (first.lapA!.part = null));
    expect(first.lapA!.part).toBeNull();
    first.lapA!.partID = after!.id;
    expect(first.lapA!.part).toBe(after);
    first.lapA!.part = null;
    // The undo returns to the state before the recorded change, when nothing was chosen, so the
    // neighbour is searched for again. The two later assignments were made outside the record and
    // do not remain.
    edit.undo();
    expect(first.lapA!.part).toBe(before);
  });

  test.each([
    ['its own place', { position: 'K_3', edgeID: 'ae1' }, 3, 3],
    ['no place: the one of its edge', { edgeID: 'ae1' }, 0, 1],
    ['neither', {}, 0, 0],
  ])('%s', (_case, raw, index, positionIndex) => {
    addArea('a', 800, 1000);
    const data = bar(raw);
    // The index comes only from the bar's own position, K_3 giving 3. The positionIndex falls back
    // to the index of the edge, 1 for ae1, and then to 0.
    expect([data.index, data.positionIndex]).toEqual([index, positionIndex]);
  });

  test('is named after its parent', () => {
    addPart({ id: 'f', code: 'frame', bale: 'K1' });
    // The parent's bale wins over the bar's own X. A frame bar without a parent shows its own,
    // while a stick without one shows an empty text.
    expect(bar({ parentID: 'f', bale: 'X' }).bale).toBe('K1');
    expect(bar({ bale: 'X' }).bale).toBe('X');
    expect(addPart({ code: 'section_stick', bale: 'X' }).bale).toBe('');
  });

  test('its description has the texts in their order', () => {
    const text = addPart({ code: 'section_batten', label: '压线', number: 'YX', position: 'S_1', split: 2 }).toString();
    // The match is exact, including the mix of plain and full-width colons. The track was not
    // given and appears as 1, the module number stays blank, and a missing profile or edge
    // material is written as 空.
    expect(text).toBe('[名称:压线,构件编号:YX,轨道号：1,模块编号:,分格号:2,型材：空,位置:S_1,边材：空]');
  });
});

describe('sash', () => {
  const fan = (raw: JsonMap): PartFanData => addPart({ id: 'fan', code: 'fan', ...raw });

  test('rails are one or many, and stand in their order', () => {
    const rails = [
      { id: 'r2', index: 2 },
      { id: 'r1', index: 1 },
    ];
    // One rail may be stored bare and several as a list; both are read as a list sorted by index,
    // whatever their order in the file.
    const data = fan({ fillRails: rails, strutRails: { index: 1 } });
    expect(data.fillRails!.map((rail) => rail.id)).toEqual(['r1', 'r2']);
    expect(data.toJSONObject().strutRails).toMatchObject({ index: 1 });
    data.fillRails = [data.fillRails![0]!];
    // With one rail left the list is written as a bare object again, and the rail carries the id
    // of its sash.
    expect(data.toJSONObject().fillRails).toMatchObject({ id: 'r1', fanID: 'fan' });
    data.fillRails = null;
    expect(data.toJSONObject()).not.toHaveProperty('fillRails');
  });

  test.each([
    ['glass: the one of its first pane', 1, 'pane', 'pane'],
    ['a screen: its own', 3, 'own', 'new'],
  ])('the profile of a piece of %s', (_case, type, before, after) => {
    // The pane's profile has to be in the catalog before the sash is read, since the test looks
    // for it by id.
    DWConfig.instance.profile.glasses.set('pane', new ProfileGlassData({ id: 'pane' }));
    const rail = { index: 1, profileID: 'own', layers: { index: 1, profileID: 'pane' } };
    const [piece] = fan({ type, fillRails: rail }).fillRails!;
    // The type decides whose profile counts. In a glass piece the first pane hides the rail's own
    // id, so assigning a new one changes nothing that can be read; in a screen the assignment
    // shows.
    expect(piece!.profileID).toBe(before);
    piece!.profileID = 'new';
    expect(piece!.profileID).toBe(after);
  });

  test('without a template its action follows its open mode', () => {
    // Mode 201 is used as the action when none is stored; a stored 5 wins over it.
    expect([fan({ openMode: 201 }).actionMode, fan({ openMode: 201, actionMode: 5 }).actionMode]).toEqual([201, 5]);
  });

  test('is known in the log by its module number', () => {
    expect(fan({ label: '扇', number: 'MDS', bale: 'H1' }).toString()).toBe('[名称:扇,模块编号:H1,模块编号:H1]');
  });
});

describe('glass', () => {
  const glass = (raw: JsonMap): PartGlassData => addPart({ id: 'g', code: 'glass', ...raw });
  const indexes = (layers: readonly LayerData[] | null): number[] | undefined => layers?.map((layer) => layer.index);

  test('panes are always a list, without the deleted ones', () => {
    // A glass without panes writes null, whereas one with panes writes a list, even if it was read
    // from a bare object.
    expect(glass({}).toJSONObject().layers).toBeNull();
    const data = glass({ layers: [{ index: 2 }, { index: 1 }] });
    expect(indexes(data.layers)).toEqual([1, 2]);
    // A deleted pane is only marked, and it is the writing that leaves it out.
    data.layers![0]!.deleted = true;
    expect(data.toJSONObject().layers).toMatchObject([{ index: 2 }]);
    expect(indexes(glass({ layers: { index: 1 } }).layers)).toEqual([1]);
  });

  test('holes come back where they were, also at distance 0', () => {
    addArea('a', 1000, 1500);
    // The distance 0 is the point of this case: a check for truth would take it for a missing
    // value and put the hole somewhere else.
    const data = glass({ areaID: 'a', holeInfo: "[{'type':1,'left':0,'top':40,'position':'玻璃左上'}]" });
    const again = reopened(data).holeInfo[0]!;
    expect(again).toMatchObject({ type: 1, left: 0, top: 40, right: 200, bottom: 300, position: '玻璃左上' });
    expect([again.offRealH, again.offRealV]).toEqual([0, 40]);
    // The hole text is stored with single quotes, so a double quote in it would mean that the
    // stored form had changed.
    expect(data.toJSONObject().holeInfo).not.toContain('"');
  });

  test('a text of holes that nobody can read is kept until the holes change', () => {
    const data = glass({ holeInfo: "[{'type':" });
    expect(data.holeInfo).toEqual([]);
    // The holes read as an empty list, but the original text is written back, so opening and
    // saving does not destroy it. Assigning a list, even an empty one, counts as a change and
    // replaces the text.
    expect(data.toJSONObject().holeInfo).toBe("[{'type':");
    data.holeInfo = [];
    expect(data.toJSONObject().holeInfo).toBe('[]');
  });

  test('the pieces of a divided glass take its panes', () => {
    const whole = glass({ layers: [{ index: 1 }, { index: 2 }] });
    const piece = addPart<PartGlassData>({
      id: 'p',
      code: 'glass',
      parentID: 'g',
      layers: [{ index: 1 }, { index: 2 }],
    });
    // The piece already exists when the whole changes, so the change has to reach it. It goes to
    // the matching pane: the second gets 7 and the first stays blank.
    whole.layers![1]!.profileID = '7';
    whole.glassID = 'G';
    expect(piece.layers!.map((layer) => layer.profileID)).toEqual(['', '7']);
    expect(piece.glassID).toBe('G');
    expect(piece.superPart).toBe(whole);
    // A piece may differ from its whole. Its own value lasts until the whole really changes, so
    // setting the whole to the G it already has must not pass anything down.
    piece.glassID = 'own';
    whole.glassID = 'G'; // nothing new: the piece keeps its own
    expect(piece.glassID).toBe('own');
  });

  test.each([
    ['glass', 'glass'],
    ['yarn', 'profile'],
    ['gauze', 'profile'],
  ] as const)('what the catalog no longer has is taken from a %s and its pieces', (code, member) => {
    const key = `${member}ID`;
    const [whole, piece] = [{ id: 'w' }, { id: 'p', parentID: 'w' }].map((raw) =>
      addPart({ ...raw, code, [key]: 'gone' }),
    );
    // Object.assign goes through the setter, so this is an ordinary assignment of null. It has to
    // remove the id from the data of the whole and of its piece alike.
    Object.assign(whole!, { [member]: null });
    expect([key in whole!.data, key in piece!.data]).toEqual([false, false]);
  });
});

describe('hardware', () => {
  test('keeps a chosen item that the catalog has not loaded, and a height that nobody has set', () => {
    // The catalog is empty, so profile 12 cannot be found; the id must be kept all the same, or
    // saving would lose the choice.
    const metal = addPart<PartMetalFanData>({ id: 'm', code: 'metal_fan', profileID: '12', position: '-1' });
    expect([metal.offsetDefault, metal.index]).toEqual([true, -1]);
    const again = reopened(metal);
    // The computed offset is written to the file, yet after opening it still counts as default and
    // not as set by the user.
    expect([again.profileID, again.toJSONObject().offset, again.offsetDefault]).toEqual(['12', metal.offset, true]);
    again.offset = 500;
    again.resetProperty('offset'); // as an undone change does
    expect(again.offsetDefault).toBe(true);
  });

  test.each([
    [0, true, false],
    [1, false, true],
    [2, true, true],
  ])('setting %d decides which rulers show until the user does', (mode, sill, ground) => {
    // Mode 0 shows the sill ruler, 1 the ground ruler and 2 both.
    DWConfig.instance.metalRulerMode = mode;
    const { rulerOffset, rulerOffsetGround } = addPart<PartMetalFanData>({ id: 'm', code: 'metal_fan' });
    expect([rulerOffset.visible, rulerOffsetGround.visible]).toEqual([sill, ground]);
    rulerOffset.visible = !sill;
    // This mark makes the ruler's own visible value count instead of the setting.
    rulerOffset.visibleChanged = true;
    expect(rulerOffset.visible).toBe(!sill);
  });
});

describe('wall', () => {
  test('the one under the frames stays whole when the command that first asked for it is undone', () => {
    // The wall is first read inside the record, so its creation falls into that command. Undoing
    // the command must not strip the wall of its ruler or its autoSuit, because the plan goes on
    // using it.
    const edit = Journal.record(() => expect(plan.frameWall.vRuler).not.toBeNull());
    edit.undo();
    expect([plan.frameWall.vRuler?.host, plan.frameWall.autoSuit]).toEqual([plan.frameWall, true]);
  });

  test('a stored one hides its level ruler', () => {
    const ruler = { offset: 0, visible: true };
    // The same stored ruler is given for both directions and says visible, so the difference below
    // comes from the wall. Left and top are missing and count as 0, which makes the width 1000 and
    // the height 120.
    const wall = new WallData({ id: 'w', right: 1000, bottom: 120, vRuler: ruler, hRuler: ruler });
    expect([wall.width, wall.height, wall.type]).toEqual([1000, 120, 'free']);
    expect([wall.vRuler!.visible, wall.hRuler!.visible]).toEqual([true, false]);
    expect(wall.shape.vertices.map(({ x, y }) => [x, y])).toEqual([
      [0, 0],
      [1000, 0],
      [1000, 120],
      [0, 120],
    ]);
  });

  test('one from the outline of a site moves with the site and is stored as the outline', () => {
    Object.assign(DWConfig.instance, { dataOffSetX: 300, dataOffSetY: 200 });
    const corners = [
      { x: 0, y: 0 },
      { x: 2000, y: 0 },
      { x: 2000, y: 1500 },
      { x: 0, y: 1500 },
    ];
    // An outline is a list of sides, each a pair of start and end; the modulo closes it from the
    // last corner to the first.
    const outline = corners.map((corner, i) => [corner, corners[(i + 1) % 4]]);
    const wall = new WallData(outline);
    // The site offset is added on reading: 2000 + 300 = 2300 and 1500 + 200 = 1700. Writing gives
    // the outline without it, or the wall would move further each time it is saved and opened.
    expect([wall.left, wall.top, wall.right, wall.bottom]).toEqual([300, 200, 2300, 1700]);
    expect(JSON.parse(JSON.stringify(wall.toJSONObject()))).toEqual(outline);
    expect(plan.frameWall.fictitious).toBe(true);
  });
});
