import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import type { TemplateMetalFrameData } from '@edit/catalog/templates/TemplateMetalFrameData';
import type { ParentTemplate } from '@edit/catalog/templates/TemplatePartData';
import { TemplateTransferData } from '@edit/catalog/templates/TemplateTransferData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { MaterialChangeCommand } from '@edit/edits/colours/MaterialChangeCommand';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import type { NoticeData } from '@edit/framework/messages/NoticeData';
import { ProjectCheckDatasOutdatedOutdated } from '@edit/quotation/outdated/ProjectCheckDatasOutdatedOutdated';
import { markLacking } from '@edit/server/lacking';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf, cornerScheme } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
let frame: PartFrameData;
let glass: PartGlassData;
let notices: NoticeData[];
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
  frame = addFirstFrame();
  addLeaf(frame.area!, '左内开带纱');
  [glass] = plan.partsOf(PartCode.GLASS) as [PartGlassData];
  notices = [];
  vi.spyOn(session.logics.notice, 'tip').mockImplementation((notice) => void notices.push(notice));
});

/** What it says, after whether the plan is outdated. */
function check(tip = true): unknown[] {
  notices.length = 0;
  const { outdated } = run(new ProjectCheckDatasOutdatedOutdated(tip));
  return [outdated, ...notices.map(({ message }) => message)];
}

test('a plan whose choices are all on offer passes', () => {
  expect(check()).toEqual([false]);
});

describe('glass', () => {
  const withdraw = (): void => {
    glass.temGlass!.optionGlasses = [session.config.scheme.glasses.get('422')!];
  };
  const gone = /^编号：.*的玻璃方案已被移除，请重新选择！$/;

  test('whose make-up was withdrawn fails, until it is offered again', () => {
    const { optionGlasses } = glass.temGlass!;
    withdraw();
    expect(check()).toEqual([true, expect.stringMatching(gone)]);
    expect([glass.glassInvalidated, frame.passValidate]).toEqual([true, 2]);
    expect(check(false)).toEqual([true]);
    glass.temGlass!.optionGlasses = optionGlasses;
    expect([check(), glass.glassInvalidated]).toEqual([[false], false]);
  });

  test('passes where the store allows it; the user is told all the same', () => {
    withdraw();
    vi.spyOn(session.config.setting, 'isPassGlass', 'get').mockReturnValue(true);
    expect(check(false)).toEqual([false, expect.stringMatching(gone)]);
    expect([glass.glassInvalidated, notices[0]!.type]).toEqual([false, 'notice']);
  });

  test('gets the panes that its make-up has now', () => {
    const scheme = glass.glass!;
    const layers = scheme.layers!;
    const [first, second] = glass.layers!;
    scheme.layers = [...layers, session.config.scheme.glasses.get('422')!.layers![2]!];
    expect(check()).toEqual([true, expect.stringContaining('层数有变化，请为第3层选择玻璃！')]);
    expect(glass.layers!.slice(0, 2)).toEqual([first, second]);
    glass.layers![2]!.profile = session.config.profile.glasses.get('411')!;
    expect(check()).toEqual([false]);
    // One that is gone fails once, so that it is noticed.
    scheme.layers = layers;
    expect(check()).toEqual([true, expect.stringContaining('第3层已被删除')]);
    expect(check()).toEqual([false, expect.stringContaining('第3层已被删除')]);
    expect(glass.toJSONObject().layers).toHaveLength(2);
  });
});

test('a colour that the series has dropped, on each side', () => {
  const { bom } = frame;
  const [white, grey, walnut] = bom!.materialsA!;
  bom!.materialsA = [grey!, walnut!];
  expect(check()).toEqual([true, `编号：${white!.number}的室内色已被移除，请重新选择！`]);
  expect([frame.colors.colorInvalidA, frame.colors.colorInvalidB]).toEqual([true, false]);
  run(new MaterialChangeCommand(frame, frame.colors, true, 'a', grey!));
  expect(frame.colors.colorInvalidA).toBe(false);
  expect(check()).toEqual([false]);
});

test('a post needs only those of its colours that its bars show', () => {
  const { corner } = run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT));
  const post = corner!;
  // The walnut is for indoors.
  post.colors.a = post.colors.b = session.config.material.list.get('33')!;
  const shown = vi.spyOn(post, 'colorType', 'get').mockReturnValue('A');
  expect(check()).toEqual([false]);
  shown.mockRestore();
  expect(check()).toEqual([true, expect.stringContaining('的室外色已被移除')]);
});

describe('hardware', () => {
  let handle: PartMetalFanData;
  let pack: PartMetalFanData;
  beforeEach(() => {
    const metals = plan.partsOf(PartCode.METAL_FAN);
    [handle, pack] = [metals.find(({ type }) => type === 1)!, metals.find(({ type }) => type === 2)!];
  });

  test('that never came is missing', () => {
    session.config.profile.metals.delete(handle.profileID);
    handle.profileID = '999';
    expect(check()).toEqual([true, expect.stringMatching(/^ID：999的五金已停用，请为.*重选五金！$/)]);
    expect(handle.metalInvalid).toBe(true);
  });

  test('a changed pack fails once, and is then taken as it is', () => {
    pack.metalPackUpdateTime = 1;
    expect(check()).toEqual([true, expect.stringContaining('请核对后重新验证')]);
    expect(check()).toEqual([false, expect.stringContaining('配件包料单数据已更新！')]);
    expect(check()).toEqual([false]);
  });

  test('that the design has no place for any more fails once and is left out of the file', () => {
    vi.spyOn(handle, 'temMetal', 'get').mockReturnValue(null as TemplateMetalFrameData | null);
    expect(check()).toEqual([true, expect.stringContaining('五金品类已被删除')]);
    expect(check()).toEqual([false, expect.stringContaining('五金品类已被删除')]);
    const { parts } = JSON.parse(plan.toJSON()) as { parts: { id: string }[] };
    expect(parts.map(({ id }) => id)).not.toContain(handle.id);
  });
});

test('a leaf whose design has come without its transfer frames', () => {
  markLacking(plan.partsOf(PartCode.LEAF)[0]!.scheme!);
  expect(check()).toEqual([true, '左内开带纱的方案数据没有加载完整，请重新验证！']);
});

test('what is left of a design that the catalog has dropped', () => {
  const { corner } = run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT));
  corner!.schemeID = '404';
  const transfer = new TemplateTransferData({ code: PartCode.TRANSFER });
  const leaf = plan.partsOf(PartCode.LEAF)[0]!.scheme!.part as TemplateLeafData;
  transfer.parent = leaf as unknown as ParentTemplate;
  expect(check()).toEqual([
    true,
    '左内开带纱的转换框方案已删除，请更换扇方案！',
    expect.stringMatching(/^系列下ID为“404”的转角料方案已在-.*请替换方案中“Z1”转角料方案！$/),
  ]);
});
