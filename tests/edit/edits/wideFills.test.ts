import { beforeEach, describe, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FillRail } from '@edit/document/rails/FillRail';
import { ChangeAllTechnicsCommand } from '@edit/edits/fills/ChangeAllTechnicsCommand';
import { ChangeAllYarnsCommand } from '@edit/edits/fills/ChangeAllYarnsCommand';
import { ChangeGlassFillsCommand } from '@edit/edits/fills/ChangeGlassFillsCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { ChangeFillRailFillsCommand } from '@edit/edits/rails/ChangeFillRailFillsCommand';
import { ChangeFillRailGlassSchemeCommand } from '@edit/edits/rails/ChangeFillRailGlassSchemeCommand';
import { ChangeFillRailYarnCommand } from '@edit/edits/rails/ChangeFillRailYarnCommand';
import { assign } from '@edit/framework/records/assign';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
let leaf: PartLeafData;
let glasses: readonly PartGlassData[];
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
  const { area } = addFirstFrame();
  addMullion(area!, upright(area!, 600));
  const [left, right] = area!.children!;
  addLeaf(left!, '固定亮');
  leaf = addLeaf(right!, '左内开带纱');
  glasses = plan.partsOf(PartCode.GLASS);
  session.prompts.length = 0;
});

const makeUp = (id: string) => session.config.scheme.glasses.get(id)!;
const pane = (id: string) => session.config.profile.glasses.get(id)!;
const technics = (id: string) => session.config.profile.technics.get(id)!;
const panes = (): string[][] => glasses.map(({ layers }) => layers!.map(({ profileID }) => profileID));

describe('one submission of the fill chooser', () => {
  test('is one step, for one glass or for all', () => {
    const [fixed] = glasses;
    const [layer] = fixed!.layers!;
    const steps = session.presenter.queue.undoHistoryLength;
    run(
      new ChangeGlassFillsCommand([
        { type: 'layer', layer: layer!, profile: pane('413'), index: 1, useAll: false },
        { type: 'layer', layer: fixed!.layers![1]!, profile: pane('413'), index: 2, useAll: true },
        { type: 'technics', part: fixed!, technics: technics('432'), useAll: true },
      ]),
    );
    expect(session.presenter.queue.undoHistoryLength).toBe(steps + 1);
    expect([panes(), glasses.map(({ technicsID }) => technicsID)]).toEqual([
      [
        ['413', '413'],
        ['411', '413'],
      ],
      ['432', '432'],
    ]);
  });

  test('names what has the pane but may not have the glass, again with each redo', () => {
    run(new GlassSchemeChangeCommand(glasses[0]!, makeUp('423'))); // a single pane
    const [layer] = glasses[1]!.layers!;
    expectRoundTrip(
      new ChangeGlassFillsCommand([{ type: 'layer', layer: layer!, profile: pane('412'), index: 2, useAll: true }]),
    );
    const tip = '单扇-H1，第2层玻璃不包含材质：6；\n';
    expect(session.prompts).toEqual([tip, tip, tip]);
  });
});

test('screens and processing of the whole plan', () => {
  const yarn = session.config.profile.yarns.get('442')!;
  const [screen] = plan.partsOf(PartCode.YARN);
  screen!.yarnInvalid = true;
  expectRoundTrip(new ChangeAllYarnsCommand(yarn));
  expect([screen!.profile, screen!.label, screen!.yarnInvalid]).toEqual([yarn, yarn.label, false]);
  expectRoundTrip(new ChangeAllTechnicsCommand(technics('432')));
  expect(glasses.map((glass) => glass.technics!.label)).toEqual(['钢化', '钢化']);
});

describe('a divided fill', () => {
  let sashes: PartFanData[];
  const split = (fan: PartFanData): void => {
    const { glass = null, technics: processing = null } =
      plan.partsOf(PartCode.GLASS).find((each) => each.fan === fan) ?? {};
    fan.fillRails = [1, 2].map((index) =>
      assign(new FillRail({ index, percentHeight: 0.5 }), { fan, glass, technics: processing }),
    );
  };
  beforeEach(() => {
    sashes = plan.partsOf(PartCode.FAN).filter((fan) => fan.leaf === leaf);
    for (const fan of sashes) split(fan);
  });
  const sash = (type: number): PartFanData => sashes.find((fan) => fan.type === type)!;

  test('changes the piece of a number in the sashes that are filled alike', () => {
    const [glazed, screened] = [sash(1), sash(3)];
    const [lower, upper] = glazed.fillRails!;
    upper!.glassInvalidated = true;
    expectRoundTrip(new ChangeFillRailGlassSchemeCommand(upper!, makeUp('422')));
    expect([lower!.glassID, upper!.glassID, upper!.layers!.length, upper!.glassInvalidated]).toEqual([
      '421',
      '422',
      3,
      false,
    ]);
    expectRoundTrip(
      new ChangeFillRailFillsCommand([
        { type: 'layer', leaf, profile: pane('413'), layerIndex: 2, railIndex: 2 },
        { type: 'technics', leaf, technics: technics('432'), railIndex: 2 },
      ]),
    );
    expect([upper!.layers![1]!.profileID, upper!.technicsID, lower!.technicsID]).toEqual(['413', '432', '431']);

    const yarn = session.config.profile.yarns.get('442')!;
    expectRoundTrip(new ChangeFillRailYarnCommand(leaf, yarn, 1));
    expect(screened.fillRails!.map(({ profile }) => profile?.id)).toEqual(['442', undefined]);
    expect(session.prompts).toEqual([]);
  });

  test('names the sashes that may not have the choice', () => {
    run(new ChangeFillRailGlassSchemeCommand(sash(1).fillRails![0]!, makeUp('423')));
    expect(session.prompts).toEqual(['单扇-H1，第1个子扇不包含玻璃方案：6单玻；\n']);
    expect(sash(1).fillRails![0]!.glassID).toBe('421');
  });
});
