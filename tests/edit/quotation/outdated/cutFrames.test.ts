import { beforeEach, expect, test } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FrameSwitchProductCommand } from '@edit/edits/frames/FrameSwitchProductCommand';
import { BreakedEdgeDragCommand } from '@edit/edits/mullions/BreakedEdgeDragCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { ProjectCheckSchemesOutdated } from '@edit/quotation/outdated/ProjectCheckSchemesOutdated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addMullion, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';
import { bars, calculate } from '../../calculation/layout/calculated';

let session: Session;
let plan: ProjectData;
let mullions: readonly PartStickData[];
/** Two mullions: one cuts through at the top, the other one below, where a piece of the frame stands higher. */
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
  const { area } = addFirstFrame();
  mullions = [addMullion(area!, upright(area!, 600)), addMullion(area!.children![1]!, upright(area!, 1300))];
  const [one, other] = mullions.map(barOf);
  run(new StickJointChangeCommand(one!.lapB!, '45L'));
  run(new StickJointChangeCommand(other!.lapA!, '90R'));
  run(new BreakedEdgeDragCommand(other!.edge!.p1!.leftEdge!, other!.edge!, 0, -200));
});

const barOf = (stick: PartStickData) => childrenOf(stick, PartCode.SECTION_STICK)[0]!;
const joints = (): (string | undefined)[] => mullions.map(barOf).flatMap(({ lapA, lapB }) => [lapA?.type, lapB?.type]);
const outline = (): number[][] => plan.frames[0]!.area!.vertexes.map(({ x, y }) => [x, y]);
const calculated = (): string[] => {
  calculate(plan);
  return bars(plan).sort();
};

test.each([
  ['the frame', () => plan.frames],
  ['a mullion', () => mullions.slice(1)],
  ['all', () => [...plan.frames, ...mullions]],
])('frame bars stay cut when the catalog has changed %s', (_name, outdated) => {
  const before = [joints(), outline(), calculated()];
  expect(outline()).toHaveLength(7);
  for (const part of outdated()) part.editTime = -1;
  expectRoundTrip(new ProjectCheckSchemesOutdated(true));
  expect([joints(), outline(), calculated()]).toEqual(before);
});

test('another product joins the mullions as its designs want it', () => {
  expectRoundTrip(new FrameSwitchProductCommand(plan.frames[0]!, session.config.product.list.get('1102')!));
  expect(joints()).toEqual(['90A', '90A', '90A', '90A']);
  expect(outline()).toHaveLength(4);
});
