import { expect, test } from 'vitest';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { RailFillChangeHeightCommand } from '@edit/edits/rails/RailFillChangeHeightCommand';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { run } from '@tests/fixtures/edits';
import { MODELS } from '../../../../backend/demo/definitions/plans';
import { openDesign } from '../../quotation/demoWindow';
import { calculate } from '../layout/calculated';

const [CASEMENT, SLIDER] = MODELS;

const resize = (height: number) => (plan: ProjectData) => run(new VertexChangeCommand(plan.mainFrame!, 'y', height));
const type = (height: number) => (_plan: ProjectData, fan: PartFanData) =>
  run(new RailFillChangeHeightCommand(fan.fillRails![0]!, height));

/** The glass of the casement stands from 83 to 1117 mm above the frame's foot, that of the slider from 72 to 1328. */
test.each([
  ['a quarter', CASEMENT, '底部1/4分', [], [258.5, 775.5], [341.5]],
  ['the middle', CASEMENT, '中部1/4分', [], [413.6, 206.8, 413.6], [496.6, 703.4]],
  ['a panel that slides', SLIDER, '底部1/4分', [], [314, 942], [386]],
  ['a size that was typed', CASEMENT, '二等分', [type(300)], [300, 734], [383]],
  ['another size of the frame', CASEMENT, '底部1/4分', [resize(1600)], [358.5, 1075.5], [441.5]],
  ['typed after that', CASEMENT, '底部1/4分', [resize(1600), type(300)], [300, 1134], [383]],
])('rails are drawn where they are made: %s', (_name, model, scheme, changes, heights, middles) => {
  const { config, plan } = openDesign(model!.design);
  run(new RailListCreateDataCommand());
  const fan = plan.partsOf(PartCode.FAN).find(({ type: kind }) => kind === 1)!;
  run(
    new FanAllAddRailCommand(
      fan,
      config.rails.find(({ label }) => label === scheme)!,
    ),
  );
  for (const change of changes) change(plan, fan);
  const drawn = (): number[][] => {
    const foot = plan.mainFrame!.bounds!.bottom;
    const panes = fan.fillRails!.map((fill) => RailPlaceUtil.getShapeRectRailFill(fill, { exact: true })!);
    const struts = fan.strutRails!.map((strut) => RailPlaceUtil.getShapeRectRailStrut(strut)!);
    return [panes.map(({ height }) => height), struts.map(({ bottom, top }) => foot - (bottom + top) / 2)];
  };
  const expected = [heights, middles].map((each) => each.map((size) => expect.closeTo(size, 3)));
  expect(drawn()).toEqual(expected);
  calculate(plan);
  expect(drawn()).toEqual(expected);
  expect(fan.fillRails!.map(({ realHeight }) => realHeight)).toEqual(expected[0]); // what panes are cut by
});
