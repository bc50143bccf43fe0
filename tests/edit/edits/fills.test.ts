/*
 * Tests of the commands that exchange fillings and profiles: glass make-ups, single panes,
 * processing, screens, meshes and bars. Before each test a fresh session gets the demo catalogue
 * and a frame divided at 600 into a fixed light and a sash with a screen; the ids in the tests are
 * keys of that catalogue. Commands go through expectRoundTrip, which leaves them done, so later
 * lines see the new state and one more undo takes back the last command only.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GauzeChangeCommand } from '@edit/edits/fills/GauzeChangeCommand';
import { GlassChangeCommand } from '@edit/edits/fills/GlassChangeCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { TechnicsChangeCommand } from '@edit/edits/fills/TechnicsChangeCommand';
import { YarnChangeCommand } from '@edit/edits/fills/YarnChangeCommand';
import { ProfileChangeCommand } from '@edit/edits/parts/ProfileChangeCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip } from '@tests/fixtures/edits';
import { addLeaf, addMullion, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
let glasses: readonly PartGlassData[];
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
  const { area } = addFirstFrame();
  addMullion(area!, upright(area!, 600));
  const [left, right] = area!.children!;
  addLeaf(left!, '固定亮');
  addLeaf(right!, '左内开带纱');
  // Looked up after both leaves are in, since the panes come with them. The tests rely on the
  // order: glasses[0] lies in the fixed light, glasses[1] in the sash.
  glasses = plan.parts.find('code', PartCode.GLASS) as readonly PartGlassData[];
});

const makeUp = (id: string) => session.config.scheme.glasses.get(id)!;
const pane = (id: string) => session.config.profile.glasses.get(id)!;
/**
 * Builds a new list at each call, so a result taken before a command doesn't change with it.
 */
const panesOf = (glass: PartGlassData): string[] => glass.layers!.map(({ profileID }) => profileID);

describe('another make-up', () => {
  test('brings its own panes and processing', () => {
    const [glass] = glasses;
    glass!.glassInvalidated = true;
    // With processing 432 set first, the 431 expected below can only come from the new make-up,
    // which replaces it.
    expectRoundTrip(new TechnicsChangeCommand(glass!, session.config.profile.technics.get('432')!));
    expectRoundTrip(new GlassSchemeChangeCommand(glass!, makeUp('422')));
    expect([glass!.numLayers, glass!.thickness, glass!.technicsID, panesOf(glass!).length]).toEqual([3, 27, '431', 3]);
    expect([glass!.glassInvalidated, glasses[1]!.glassID]).toEqual([false, '421']);
    // Takes back the make-up alone. The flag returns to true along with the two old panes, so the
    // command has to remember it too.
    session.presenter.undo();
    expect([glass!.glassInvalidated, panesOf(glass!)]).toEqual([true, ['411', '411']]);
  });

  test('for all that may have it; the others are named, but not when it is taken back', () => {
    // The third argument extends the change to the other glasses. The sash doesn't admit make-up
    // 423, so its glass stays at 421 and is named in the prompt.
    expectRoundTrip(new GlassSchemeChangeCommand(glasses[0]!, makeUp('423'), true));
    expect(glasses.map(({ glassID }) => glassID)).toEqual(['423', '421']);
    const tip = '单扇-H1，不包含玻璃方案：6单玻；\n';
    expect(session.prompts).toEqual([tip, tip, tip]); // and two times redone
  });
});

test('a make-up chosen for all leaves the panes of glass that has it already', () => {
  const [glass, other] = glasses;
  // Glass 421 now has panes 411 and 413, though its make-up id is unchanged. Choosing 421 for all
  // must therefore go by that id: the other glass comes from 422 and gets 411 twice, while this
  // one keeps its 413.
  expectRoundTrip(new GlassChangeCommand(glass!.layers![1]!, pane('413')));
  expectRoundTrip(new GlassSchemeChangeCommand(other!, makeUp('422')));
  expectRoundTrip(new GlassSchemeChangeCommand(other!, makeUp('421'), true));
  expect([panesOf(glass!), panesOf(other!)]).toEqual([
    ['411', '413'],
    ['411', '411'],
  ]);
});

test('one pane can differ, and the name on the glass says so', () => {
  const [glass] = glasses;
  // Fetched once, before any change. The expectations below read the label from this same object,
  // so the commands have to be visible in it without another call of getGlasses.
  const name = PartTextUtil.getGlasses(glass!)!;
  expect(name.label).toBe('5+12A+5');
  expectRoundTrip(new GlassChangeCommand(glass!.layers![1]!, pane('413')));
  expect([panesOf(glass!), name.label]).toEqual([['411', '413'], '5+12A+5Low-E']);
  expectRoundTrip(new TechnicsChangeCommand(glass!, session.config.profile.technics.get('432')!));
  expect(name.label).toBe('5+12A+5Low-E(钢化)');
});

test('the same pane once more changes nothing', () => {
  // Building the frame may have set both flags, so they are cleared to show what the next command
  // does. Pane 411 is there already: doing, undoing and redoing it must leave both false, while
  // 413 sets them.
  plan.needSave = false;
  plan.needValidate = false;
  expectRoundTrip(new GlassChangeCommand(glasses[0]!.layers![0]!, pane('411')));
  expect([plan.needSave, plan.needValidate]).toEqual([false, false]);
  expectRoundTrip(new GlassChangeCommand(glasses[0]!.layers![0]!, pane('413')));
  expect([plan.needSave, plan.needValidate]).toEqual([true, true]);
});

test('screens, meshes and bars', () => {
  const { profile } = session.config;
  const [yarn] = plan.parts.find('code', PartCode.YARN) as readonly PartYarnData[];
  // Set by hand to show that choosing a screen clears it.
  yarn!.yarnInvalid = true;
  expectRoundTrip(new YarnChangeCommand(yarn!, profile.yarns.get('442')!));
  expect([yarn!.profileID, yarn!.label, yarn!.yarnInvalid]).toEqual(['442', '高透网', false]);

  // The second leaf goes into the opening of the sash that holds the screen, and the mesh can be
  // looked up only after that.
  addLeaf(yarn!.leaf!.area!, '左内开带防盗网');
  const [mesh] = plan.parts.find('code', PartCode.GAUZE) as readonly PartGauzeData[];
  expectRoundTrip(new GauzeChangeCommand(mesh!, profile.gauzes.get('452')!));
  expect(mesh!.profileID).toBe('452');

  const [bar] = plan.parts.find('code', PartCode.SECTION_STICK) as readonly PartSectionData[];
  expectRoundTrip(new ProfileChangeCommand(bar!, profile.sections.get('103')!));
  // A bar chosen by hand is marked with profileDiy as well as getting the new id.
  expect([bar!.profileID, bar!.profileDiy]).toEqual(['103', true]);
});
