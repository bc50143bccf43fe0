/*
 * Draws two frames, lets a command choose edge materials for their bars and glass, and compares
 * the chosen profile groups and the verdict left on each frame. The materials come from series
 * '11' of the session's config, so a test that needs a gap filters that list after drawing and
 * before running the command. The last group of tests replaces the actual loading with instant
 * answers, to see which loads start, in what order, and how a refused one ends the pre-validation.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { rectangle } from '@tests/fixtures/Drawing';
import { until } from '@tests/fixtures/until';
import { startDrawing } from '../calculation/layout/calculated';

// The loading test spies on a shared prototype, so without this the stub would stay in place for
// whatever runs next.
afterEach(() => void vi.restoreAllMocks());

describe('the edge materials of a plan', () => {
  // Each call starts a new drawing, so a series that one test has thinned out does not reach the
  // next. The second frame is the one with an opening sash ('左内开').
  function drawTwo() {
    const session = startDrawing();
    const { drawing } = session;
    const frames = [0, 2000].map((x) => drawing.frame(rectangle(900, 1200, x)));
    drawing.leaf(frames[0]!.area!, '固定亮');
    drawing.leaf(frames[1]!.area!, '左内开');
    return { ...session, frames };
  }

  /** Ids of the profiles that a bar's edge material is made for. */
  const groupOf = ({ sapwood }: PartSectionData): string => [...(sapwood?.group ?? [])].sort().join();

  test('each bar stands in that of its own group, whatever its neighbours got', () => {
    const { plan, frames } = drawTwo();
    const command = new ProjectVaildateSapwoodCommand(plan);
    command.execute();
    expect(command.success).toBe(true);
    expect(frames.map(({ passValidate }) => passValidate)).toEqual([1, 1]);
    // Gives the distinct groups in the order in which the bars first appear in the plan, so the
    // expected lists depend on that order too.
    const bars = (code: string): string[] => [
      ...new Set((plan.parts.find('code', code) as PartSectionData[]).map(groupOf)),
    ];
    expect(bars(PartCode.SECTION_FRAME)).toEqual(['101', '101,171']);
    expect(bars(PartCode.SECTION_FAN)).toEqual(['101,111,121,900']);
    const [glass] = plan.parts.find('code', PartCode.GLASS) as readonly PartFillData[];
    expect(Object.values(glass!.sapwoods).map((sapwood) => sapwood?.group.join())).toEqual(
      Array(4).fill('101,121,900'),
    );
  });

  test('a missing one fails its frame alone, and a second run says the same', () => {
    const { plan, frames, config } = drawTwo();
    const series = config.bom.list.get('11')!;
    // The sash bars need the group 101,111,121,900. Without the materials that list 111 nothing
    // fits them, while the first frame has no such bars and still passes.
    series.sapwoods = KeyedCollection.of(series.sapwoods!.toArray().filter(({ group }) => !group.includes('111')));
    const command = new ProjectVaildateSapwoodCommand(plan);
    // The same command object runs twice, so results left on the plan by the first run must not
    // change the second verdict.
    for (let i = 0; i < 2; i++) {
      command.execute();
      expect(command.success).toBe(false);
      expect(frames.map(({ passValidate }) => passValidate)).toEqual([1, 2]);
      const [edge] = frames[1]!.area!.edges;
      expect(edge!.sapwoods).toMatchObject({ hasEmpty: true, 1: expect.anything(), 2: { 1: false } });
    }
  });

  test('a frame bar without its accessory takes any that knows its profile', () => {
    const { plan, config } = drawTwo();
    const series = config.bom.list.get('11')!;
    // Without type 1 the frame bars have no accessory of their own. The check below therefore asks
    // just that the substitute contains the bar's profile, not that its group is an exact match.
    series.sapwoods = KeyedCollection.of(series.sapwoods!.toArray().filter(({ type }) => type !== 1));
    new ProjectVaildateSapwoodCommand(plan).execute();
    const [bar] = plan.parts.find('code', PartCode.SECTION_FRAME) as readonly PartSectionData[];
    expect(SapwoodUtil.containsProfile(bar!.sapwood!, bar!.profile!)).toBe(true);
  });
});

describe('what a plan needs loaded', () => {
  test.each([
    ['all of it', '', true],
    ['no edge materials', 'SapwoodListLoadDataCommand', false],
  ])('comes once for each series: %s', (_case, failing, success) => {
    const { plan, drawing, config, failures } = startDrawing();
    for (const x of [0, 2000]) drawing.frame(rectangle(900, 1200, x));
    config.bom.list.get('11')!.sectionsSetted = false;
    const started: string[] = [];
    // Needs a function of its own, not an arrow, since `this` is the command being loaded. It ends
    // or fails within the call, so nothing is requested from a server.
    vi.spyOn(LoadDataCommand.prototype, 'processLoad').mockImplementation(function (this: LoadDataCommand) {
      started.push(this.className);
      if (this.className === failing) this.commandFail(new Error('refused'));
      else this.commandEnd();
    });
    const command = new ProjectPreValidateCommand(plan);
    command.execute();
    // Two frames of one series still give one load of each kind here. Loads after the third are
    // not compared.
    expect(started.slice(0, 3)).toEqual([
      'SectionBomListLoadDataCommand',
      'SapwoodListLoadDataCommand',
      'SapwoodCornerListLoadDataCommand',
    ]);
    return until(() => {
      expect(command.executing).toBe(false);
      expect(command.success).toBe(success);
      // Taking the failures out empties the list, so this stands last: an attempt repeated after
      // it would count from zero.
      expect(failures.splice(0)).toHaveLength(success ? 0 : 1);
    });
  });
});
