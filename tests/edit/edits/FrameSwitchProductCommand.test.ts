/*
 * Checks what survives when a frame is switched to another product, or when glass, colours and
 * hardware are replaced in bulk. The main tests reduce a whole plan to sorted lines of text,
 * change it, change it back and compare the lines. This works although a switch may replace parts,
 * because the lines name neighbours and catalogue entries instead of the ids of the plan's parts.
 * The remaining tests look at single rules: which choices carry over, which are reset, and what
 * happens to leaves, divided panes and corner posts.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ChangeAllMaterialCommand } from '@edit/edits/colours/ChangeAllMaterialCommand';
import { MaterialChangeCommand } from '@edit/edits/colours/MaterialChangeCommand';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { ChangeAllGlassesCommand } from '@edit/edits/fills/ChangeAllGlassesCommand';
import { GlassChangeCommand } from '@edit/edits/fills/GlassChangeCommand';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameSwitchProductCommand } from '@edit/edits/frames/FrameSwitchProductCommand';
import { ChangeAllMetalsCommand } from '@edit/edits/hardware/ChangeAllMetalsCommand';
import { MetalChangeCommand } from '@edit/edits/hardware/MetalChangeCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import { ProjectUpdateSchemesCommand } from '@edit/edits/plan/ProjectUpdateSchemesCommand';
import { PaneUtil } from '@edit/edits/sashBars/PaneUtil';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { cornerScheme } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import { openSession, type Session } from '@tests/fixtures/session';
import { PLANS } from '../../../backend/demo/definitions/plans';
import { buildDemoStore } from '../../../backend/demo/DemoStore';

const [WINDOW, DOOR] = ['1101', '1102'] as const;

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

/**
 * What the plan is made of and looks like: every bar, pane and piece of hardware with its calculated sizes and colours,
 * whatever its id, and the names on the drawing.
 */
function calculated(): string[] {
  // The calculation has to run first, since the sizes in the summary are read from the layout of
  // each part.
  const plan = session.config.project.data!;
  run(new ProjectCalculateCommand(plan));
  const names = plan.glassTexts.toArray().map(({ glass, label, visible, x, y }) => [glass?.bale, label, visible, x, y]);
  // Sorting makes the comparison independent of the order in which parts were created, while equal
  // lines are kept, so a missing duplicate still shows.
  return [...plan.parts.toArray().map(summary), ...names.map((name) => name.join(' '))].sort();
}

/**
 * Links into the catalogue are compared by the id of the linked entry, since that stays the same
 * when the part holding the link is built anew.
 */
const LINKS = ['scheme', 'profile', 'glass', 'technics'] as const;

function summary(part: PartData): string {
  const { bale, code, layout, number } = part;
  // One function reads parts of every kind: the cast allows fields that a given kind lacks, and
  // those end up as blanks in the line.
  const details = part as object as Partial<PartSectionStickData & PartGlassData & PartMetalFanData>;
  const { baseline = '', colors, lapA, lapB, layers, offset = '', position = '' } = details;
  const links = LINKS.map((name) => (part as object as Record<string, { id: string } | null>)[name]?.id);
  const panes = layers?.map(({ profileID }) => profileID);
  // A neighbour is described by its label and number, not by its id, which may differ after parts
  // have been replaced.
  const laps = [lapA, lapB].map((lap) => [lap?.type, lap?.part?.bale, lap?.part?.number].join());
  const sizes = JSON.stringify(layout.toJSONObject());
  const { aID, bID } = colors ?? {};
  // An unset second colour reads as the first, so a part with '33' on side a and nothing on side b
  // gives the same line as one with '33' on both.
  return [bale, code, number, position, baseline, offset, aID, bID || aID, ...links, panes, ...laps, sizes].join(' ');
}

const switchTo = (id: string): void => {
  const product = session.config.product.list.get(id)!;
  for (const frame of session.config.project.data!.frames)
    expectRoundTrip(new FrameSwitchProductCommand(frame, product));
};

const both = PLANS.filter(({ design: { product, frames } }) => {
  const text = JSON.stringify(frames);
  // Plans with this kind of leaf are left out because its leaves are dropped when switching to the
  // door product, as a later test shows, and could not come back.
  return (product === WINDOW || product === DOOR) && !text.includes('上悬外开');
});

test.each(both.map(({ id, name, design }) => [id, name, design] as const))(
  'plan %s, %s, is the same after another product and back',
  (_id, _name, design) => {
    designPlan(design);
    const before = calculated();
    switchTo(design.product === WINDOW ? DOOR : WINDOW);
    // Makes sure that the switch really altered something; otherwise the comparison after
    // switching back would prove nothing.
    expect(calculated()).not.toEqual(before);
    switchTo(design.product);
    expect(calculated()).toEqual(before);
  },
);

test('fixed lights are the same after another series and back', () => {
  const opening = { axis: 'x', parts: [[700, '固定亮'], [800, '固定亮']] } as const; // prettier-ignore
  designPlan({ product: WINDOW, frames: [{ width: 1500, height: 1200, opening }] });
  const before = calculated();
  switchTo('1201');
  // Confirms that the frame has moved to the other series before it is switched back.
  expect(session.config.project.data!.mainFrame!.bom!.id).toBe('12');
  switchTo(WINDOW);
  expect(calculated()).toEqual(before);
});

test.each(PLANS.map(({ id, name, design }) => [id, name, design] as const))(
  'plan %s, %s, is the same after other glass, colours and hardware and back',
  (_id, _name, design) => {
    designPlan(design);
    const before = calculated();
    const plan = session.config.project.data!;
    const { presenter } = session;
    const steps = presenter.queue.undoHistoryLength;
    const [glass] = plan.partsOf(PartCode.GLASS);
    const [frame] = plan.frames;
    const metals = plan.partsOf(PartCode.METAL_FAN);
    // Each part is noted with its present profile, because the bulk change below overwrites the
    // link on the part. The list has the form that the restoring command takes.
    const choices = metals.map((part) => ({ part, profile: part.profile! }));
    const colour = frame!.colors.a;
    const panes = plan.partsOf(PartCode.GLASS).flatMap(({ layers }) => layers!);
    // Runs parallel to the list of panes: the profile at index i belongs to the pane at index i,
    // and it is read before the glass is changed.
    const profiles = panes.map(({ profile }) => profile!);

    const { material, profile } = session.config;
    run(new ChangeAllGlassesCommand(profile.glasses.get('413')!, 1));
    run(new ChangeAllMaterialCommand('frame', frame!.multiColor, 'a', material.list.get('33')!));
    run(new ChangeAllMetalsCommand(profile.metals.get('600')!));
    if (glass!.layers!.length > 1) expect(calculated()).not.toEqual(before);

    // Panes are restored one by one because they may have had different glass, which a single bulk
    // command could not bring back.
    panes.forEach((layer, i) => run(new GlassChangeCommand(layer, profiles[i]!)));
    run(new ChangeAllMaterialCommand('frame', frame!.multiColor, 'a', colour!));
    run(new MetalChangeCommand(choices));
    expect(calculated()).toEqual(before);
    // The history has to be at least as long as before the changes, but ten steps are enough when
    // there were more.
    expect(presenter.queue.undoHistoryLength).toBeGreaterThanOrEqual(Math.min(steps, 10));
  },
);

describe('what a change of product keeps and resets', () => {
  // Runs after the outer hook, so the session and the catalogue are there when the plan is drawn.
  beforeEach(() => designPlan(PLANS.find(({ id }) => id === '5004')!.design));

  test('chosen glass, colours and heights stay where the new product has them', () => {
    const plan = session.config.project.data!;
    const { glasses } = session.config.scheme;
    const [frame] = plan.frames;
    const [glass] = plan.partsOf(PartCode.GLASS);
    // Keeps the label, since the switch may put another object in the place of this pane; the pane
    // is found by its label afterwards.
    const place = { bale: glass!.bale };
    const handle = plan
      .partsOf(PartCode.METAL_FAN)
      .find((metal) => metal.fan === glass!.fan && metal.position === 'S_2');
    run(new GlassSchemeChangeCommand(glass!, glasses.get('422')!));
    run(new MaterialChangeCommand(frame!, frame!.colors, true, 'a', session.config.material.list.get('33')!));
    // Not every fan need have hardware at this position, so the height is set, and later checked,
    // only where some was found.
    if (handle) run(new MetalOffsetChangeCommand(handle, 900));
    switchTo(DOOR);
    const heir = plan.partsOf(PartCode.GLASS).find(({ bale }) => bale === place.bale)!;
    // The chosen glass has three layers, so the count shows that the layers were built to match
    // and not just the id copied.
    expect([heir.glassID, heir.layers!.length, frame!.colors.aID]).toEqual(['422', 3, '33']);
    if (handle) expect(childrenOf(heir.fan, PartCode.METAL_FAN).map(({ offset }) => offset)).toContain(900);
  });

  // Each row supplies a reader for one kind of value. Both kinds are altered in either case, and
  // the switch has to return the one being read to what it was.
  test.each([
    ['answers to the questions of the order', (frame: PartFrameData) => frame.orderOptions!.map(({ value }) => value)],
    ['the ends of mullions', (frame: PartFrameData) => barsOf(frame).map(({ lapA }) => lapA!.type)],
  ])('reset: %s', (_name, read) => {
    const [frame] = session.config.project.data!.frames;
    const before = read(frame!);
    for (const option of frame!.orderOptions!) option.value = '1';
    for (const bar of barsOf(frame!)) bar.lapA!.type = '90L';
    switchTo(DOOR);
    expect(read(frame!)).toEqual(before);
  });
});

/**
 * Collects the bars of the mullions directly under the frame. The readers above may use it
 * although it is defined later, because they are called only once the tests run.
 */
const barsOf = (frame: PartFrameData) =>
  childrenOf(frame, PartCode.STICK).flatMap((stick) => childrenOf(stick, PartCode.SECTION_STICK));

test('panes between bars of a sash keep their glass and holes, and stay out of the order', () => {
  designPlan({ product: WINDOW, frames: [{ width: 1000, height: 1200, opening: '右内开' }] });
  loadSashBars(buildDemoStore());
  const plan = session.config.project.data!;
  const [fan] = plan.partsOf(PartCode.FAN);
  // Looks up the fan anew at every call, because the leaf and its parts may be replaced by a
  // switch or an update.
  const panes = () => PaneUtil.panesOf(PartUtil.retrieveFillInFan(plan.partsOf(PartCode.FAN)[0]!)) as PartGlassData[];
  const chosen = () =>
    panes().map(({ cancle, glassID, holeInfo }) => [cancle, glassID, holeInfo.map((hole) => hole.toObject())]);
  // The glass is chosen before the bar divides the pane, so the first of the two panes still has
  // '422' when they are compared.
  run(new GlassSchemeChangeCommand(plan.partsOf(PartCode.GLASS)[0]!, session.config.scheme.glasses.get('422')!));
  addSashBar(panesOf(fan!)[0]!, 'line_h', 500);
  run(new GlassHoleAddCommand(panes()[0]!, { type: 0 }));
  run(new GlassSchemeChangeCommand(panes()[1]!, session.config.scheme.glasses.get('421')!));
  run(new GlassYarnCancleCommand(PartUtil.retrieveGyParts(), true));
  // Takes back the cancelling for the first pane alone. The two panes now differ in mark, glass
  // and holes, so values that are swapped or reset cannot go unnoticed.
  run(new GlassYarnCancleCommand([panes()[0]!], false));
  const before = chosen();
  expect(before).toMatchObject([
    [false, '422', [{ type: 0 }]],
    [true, '421', []],
  ]);
  switchTo(DOOR);
  expect(chosen()).toEqual(before);
  // Renewing the leaves within the same product has to keep the choices too, not only a change of
  // product.
  run(new ProjectUpdateSchemesCommand([], [], plan.partsOf(PartCode.LEAF)));
  expect(chosen()).toEqual(before);
});

test('leaves that the new product has no design for go', () => {
  designPlan(PLANS.find(({ design }) => JSON.stringify(design).includes('上悬外开'))!.design);
  switchTo(DOOR);
  expect(session.config.project.data!.partsOf(PartCode.LEAF)).toEqual([]);
});

test('corner posts that belong to a frame become those of its product', () => {
  const frame = addFirstFrame();
  const posts = [0, 1].map((i) => {
    // The first post stands beside the frame and the second beside the first post, so the second
    // reaches the frame only through its neighbour.
    const beside = i ? session.config.project.data!.corners[0]! : frame;
    return run(new CornerAddCommand(cornerScheme('直拼'), beside, DockUtil.RIGHT)).corner!;
  });
  addBeside(frame, DockUtil.LEFT);
  expectRoundTrip(new FrameSwitchProductCommand(frame, session.config.product.list.get(DOOR)!));
  // Both posts have to follow, which shows that the change passes along the row and does not stop
  // at the post that touches the frame.
  expect(posts.map(({ productID }) => productID)).toEqual([DOOR, DOOR]);
});
