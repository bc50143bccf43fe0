import { beforeEach, expect, test, vi } from 'vitest';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { Panels } from '@edit/framework/registries/Panels';
import { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import { BudgetData } from '@edit/quotation/budget/BudgetData';
import { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';

/** Bars and long accessories of a list are edited alike. */
const KINDS = [
  ['a bar', 'displaySection', 'deleteSection', 'sectionAdd', 'sections', 'sectionsInView', BudgetSectionData],
  ['an accessory', 'displayOther', 'deleteOther', 'otherAdd', 'accessLens', 'accessLensInView', BudgetAccessLenData],
] as const;

let session: Session;
let budget: BudgetData;
const needsSave = (): boolean => session.config.project.data!.needSave;

beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  const line = { profileID: '101', finalSize: 1200 };
  const lines = ['a', 'b'].map((id) => ({ ...line, id }));
  budget = new BudgetData({ sections: lines, lenAccesses: lines });
  Object.assign(session.config.project.data!, { budget, needSave: false });
});

test.each(KINDS)(
  '%s of the list is added, changed and removed by hand',
  (_, display, remove, name, all, shown, Line) => {
    const { logics, views } = session;
    const editor = mockPanel<'sectionAdd'>({ data: null, label: '' });
    views.setPanel(name, editor as Panels[typeof name]);
    const edit = (line: BudgetSectionData | null = null): BudgetSectionData => {
      logics.budget[display](true, false, line as never);
      return editor.data!;
    };
    const ids = (list: typeof all | typeof shown): string[] => budget[list].map(({ id }) => id);

    const first = budget[all][0] as BudgetSectionData;
    edit(first).finalSize = 900;
    logics.budget[display](false);
    expect([first.finalSize, needsSave()]).toEqual([1200, false]);

    edit(first).finalSize = 900;
    logics.budget[display](false, true);
    expect([budget[all][0], first.finalSize, ids(all), needsSave()]).toEqual([first, 900, ['a', 'b'], true]);

    const added = edit();
    expect(added).toMatchObject({ cut: '45/-45\\', unit: 'mm', finalSize: 0.01, firstAdd: true });
    logics.budget[display](false, true);
    expect([ids(all), ids(shown)]).toEqual(Array(2).fill(['a', 'b', added.id]));

    logics.budget[remove](first);
    logics.budget[remove](new Line({ id: 'b' }) as never);
    expect([ids(all), ids(shown), first.deleted]).toEqual([['a', 'b', added.id], ['b', added.id], true]);
  },
);

test('the editor that asks for a profile gets it', () => {
  const { logics, views } = session;
  const editor = mockPanel<'sectionAdd'>({ data: new BudgetSectionData(), label: '' });
  views.setPanel('sectionSelector', mockPanel<'sectionSelector'>({ panel: null }));
  const profile = ProfileUtil.retrieveSection('121')!;
  logics.budget.displaySectionSelector(true, false, editor);
  logics.budget.displaySectionSelector(false, true, null, profile);
  expect([editor.label, editor.data!.profile]).toEqual([profile.label, profile]);
});

test('sample drawings come from the shop’s server', () => {
  const open = vi.fn();
  vi.stubGlobal('window', { open });
  session.config.erpHost = 'https://shop.test/';
  session.logics.budget.downloadSectionCADDemo();
  session.logics.budget.downloadFillCADDemo();
  vi.unstubAllGlobals();
  expect(open.mock.calls.map(([address]) => address as string)).toEqual([
    'https://shop.test/data/upload/temp/kssy.dxf',
    'https://shop.test/data/upload/temp/blxd.dxf',
  ]);
});
