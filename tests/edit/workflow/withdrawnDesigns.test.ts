import { beforeEach, expect, test, vi } from 'vitest';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { ProjectCompatCommand } from '@edit/workflow/opening/ProjectCompatCommand';
import { ProjectParseCommand } from '@edit/workflow/opening/ProjectParseCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { leafScheme, stickScheme } from '@tests/fixtures/fillings';
import { addFirstFrame, frameScheme } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

const parseOf = (scheme = {}): ProjectParseCommand =>
  new ProjectParseCommand(session.config.project.data!, { scheme }, { loadOrder: false });

test('designs that are withdrawn or deleted are named, those on offer are not', () => {
  const [frame, stick, leaf] = [frameScheme(), stickScheme('line_v'), leafScheme('固定亮')];
  const plan = session.config.project.data!;
  plan.version = '9';
  const schemes = session.config.bom.data!.corners!;
  const [post, other] = schemes.slice(0, 2).map((scheme) => run(new CornerAddCommand(scheme)).corner!);
  stick.ispublish = 0;
  (post!.scheme as SchemeBomCornerData).isUse = 1;
  other!.schemeID = '404';
  expect(parseOf({ frame: [frame.id, '9'], stick: [stick.id], leaf: [leaf.id, '8'] }).checkSchemesOnline()).toBe(true);
  expect(session.alerts.at(-1)!.msg.split('\n')).toEqual([
    'ID为“9”的框方案已删除，请替换方案中标为红色的框！',
    `ID为“${stick.id}”，名称为“${stick.label}”的梃方案已下线，请替换方案中标为红色的梃！`,
    'ID为“8”的总扇方案已删除，请替换方案中标为红色的扇！',
    `ID为“${post!.schemeID}”，名称为“${schemes[0]!.label}”的转角料方案已下线，请替换方案中“${post!.bale}”转角料方案！`,
    expect.stringContaining('系列下ID为“404”的转角料方案已在-'),
  ]);
});

test('a plan whose designs alone were compared is drawn, and has to be validated', () => {
  addFirstFrame().editTime = 0;
  const plan = session.config.project.data!;
  plan.passValidate = 1;
  parseOf().loadValidateSoures();
  expect([plan.schemeOutdated, plan.passValidate, plan.needSave]).toEqual([true, 0, true]);
  expect(session.alerts.at(-1)!.msg).toMatch(/^框梃扇方案数据有更新/);
});

test.each([
  ['one colour gets it on both faces', false, '1'],
  ['two colours keeps them', true, '2'],
])('a frame of %s', (_name, multiColor, expected) => {
  const frame = addFirstFrame();
  vi.spyOn(frame, 'multiColor', 'get').mockReturnValue(multiColor);
  Object.assign(frame.colors, { aID: '1', bID: '2' });
  new ProjectCompatCommand().complateColors();
  expect(frame.colors.bID).toBe(expected);
});
