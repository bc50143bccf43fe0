/*
 * Covers the notes a user writes on the sketch: adding them in one go, editing one, editing a
 * remark of a leaf, and holding those not yet finished. The session gets a fake text panel whose
 * callbacks store what was offered for editing and whether writing is possible. An edit takes two
 * calls in a fixed order, first inputText or inputLeaf to choose the text, then changeContent with
 * what was typed.
 */
import { beforeEach, expect, test } from 'vitest';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { ProjectCloseCommand } from '@edit/workflow/ProjectCloseCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
/** Whether notes can be written. */
let isShown: boolean;
/** What a text is edited from. */
let offered: string;
/**
 * Looks up the plan on each call and so shows the texts as they are after an undo.
 */
const labels = (): string[] => session.config.project.data!.texts.toArray().map(({ label }) => label);

beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  const edit = (text: string): void => void (offered = text);
  const setVisible = (visible: boolean): void => void (isShown = visible);
  session.views.setPanel('textSketch', mockPanel<'textSketch'>({ edit, setVisible }));
});

test('all notes of one round are one step; beyond the sketch they stay at its edge', () => {
  const { logics, presenter } = session;
  logics.text.addTexts([
    { text: '门洞不正', x: 500, y: 400 },
    { text: '有柱子', x: 90000, y: -5 },
  ]);
  expect(labels()).toEqual(['门洞不正', '有柱子']);
  // The second note was placed at 90000 and -5. Each coordinate is limited on its own, to 20000
  // and 0.
  expect(session.config.project.data!.texts.toArray()[1]).toMatchObject({ x: 20000, y: 0 });
  presenter.undo();
  expect(labels()).toEqual([]);
});

test.each([
  ['another text', ' 新 ', ['新']],
  ['the same', '旧', ['旧']],
  ['only blanks', '  ', ['旧']],
])('%s', (_name, typed, result) => {
  const { logics, presenter } = session;
  logics.text.addTexts([{ text: '旧', x: 0, y: 0 }]);
  const data = session.config.project.data!.texts.toArray()[0]!;
  expect(data).toBeInstanceOf(PartTextData);
  // Counted after the note was added, so the difference below covers the edit alone.
  const steps = presenter.queue.undoHistoryLength;
  logics.text.inputText({ data, getBounds: () => ({ x: 0, y: 0 }) });
  // The typed text is trimmed first. If what remains is empty or equals the old text, the note
  // stays as it is and the history gains no step.
  logics.text.changeContent(typed);
  expect(labels()).toEqual(result);
  expect(presenter.queue.undoHistoryLength - steps).toBe(typed.trim() === '新' ? 1 : 0);
});

test('a remark is edited as it reads', () => {
  const { logics } = session;
  const data = new PartTextLeafData({ type: 'leaf', label: '加强&plus;' });
  logics.text.inputLeaf({ data, getBounds: () => ({ x: 0, y: 0 }) });
  // The stored label holds the plus sign in escaped form. The user is offered the plain sign, and
  // it is escaped again when written back, so an unchanged text returns to the same label.
  expect(offered).toBe('加强+');
  logics.text.changeContent('加强+');
  expect(data.label).toBe('加强&plus;');
});

test('notes that are still being written are in the plan’s copy on this device, and go with the plan', () => {
  const { config, logics } = session;
  const plan = config.project.data!;
  // Looks at the plan's own JSON, because that is how a note still being written gets into the
  // copy on the device, and at whether the work counts as unsaved.
  const isKept = (): unknown[] => [JSON.stringify(plan).includes('有柱子'), logics.project.work.isUnsaved];
  logics.project.work.giveUp(); // as a plan that was just opened
  logics.text.designText(true);
  logics.text.holdTexts([{ text: '有柱子', x: 0, y: 0 }]);
  expect([isShown, ...isKept()]).toEqual([true, true, true]);
  run(new ProjectCloseCommand());
  // The variable plan still refers to the closed plan, so this shows that the unfinished note has
  // left its JSON too.
  expect([isShown, ...isKept()]).toEqual([false, false, false]);
});
