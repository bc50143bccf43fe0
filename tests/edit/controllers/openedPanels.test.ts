/*
 * Opens the saved demo plan 5001 from the test server and checks what the casing and glass hole
 * controllers know about it. Profiles and mullions aren't all there right after the start, so two
 * tests first show a panel and wait for it. The last test saves a casing and starts a second
 * session to read it back.
 */
import { PartCode } from '@edit/codes/PartCode';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { expect, test, vi } from 'vitest';

const server = EditorServer.forTests();

test('an opened plan knows the depth of its frame once its casing is chosen, and whether the wall has room for it', async () => {
  const { alerts, config, logics, prompts, views } = await server.start({ plan_id: '5001' });
  expect(logics.pocket.frameWeight).toBe(0); // its profiles come when somebody needs them
  // The promise's own resolve function serves as setVisible, so the test goes on when the
  // controller shows the panel, by which time the profiles have come.
  await new Promise((setVisible) => {
    views.setPanel('pocketPanel', { setVisible });
    logics.pocket.displayView(true);
  });
  expect(logics.pocket.frameWeight).toBe(70);

  const choice = { material: '', plate: '', useType: 1, borderNum: 4, wrappingPosition: '左右上下' };
  const choose = (type: string, holeThickness: number): boolean =>
    logics.pocket.choose({ ...choice, type, holeThickness });
  // With a frame 70 deep, a wall of 40 is too thin for the first two types, which prompt and
  // return false. The third accepts it.
  expect([choose('双包占中', 40), choose('双包占中无扣板', 40), choose('内包套', 40)]).toEqual([false, false, true]);
  expect([prompts.length, config.project.data!.holeThickness]).toEqual([2, 40]);
  // 70 equals the depth of the frame and is enough.
  expect([choose('双包占中无扣板', 70), alerts]).toEqual([true, []]);
  choose('双包占中', 2400);
  expect([prompts.at(-1), alerts]).toEqual(['墙厚为 2400 mm，请核对！', []]);
});

test('holes in an opened plan are measured in the pane as it is cut, whose mullions are known by then', async () => {
  const { config, logics, views } = await server.start({ plan_id: '5001' });
  const glass = config.project.data!.partsOf(PartCode.GLASS).find(({ bale }) => bale === 'G2')!;
  await new Promise((setVisible) => {
    views.setPanel('glassHole', { setVisible, updateView: () => {} });
    logics.glassHole.displayView(true, glass);
  });
  // 900 x 1050 from the outer sides of the frame to the middle of the mullions
  const { height, width } = logics.glassHole.getBounds({ part: glass, position: '玻璃左上' } as never);
  // The cut pane is 70 smaller both ways: 900 - 830 and 1050 - 980.
  expect([width, height]).toEqual([830, 980]);
});

test('the picture of an opened plan’s casing names its material, also when nobody has looked at it', async () => {
  const { config, logics } = await server.start({ plan_id: '5001' });
  vi.spyOn(logics.pocket, 'screenshot').mockReturnValue(null); // needs a page
  const choice = { type: '双包占中', material: '包套平板', plate: '扣板40', holeThickness: 240 };
  logics.pocket.choose({ ...choice, useType: 1, borderNum: 4, wrappingPosition: '左右上下' });
  await run(new ProjectSaveCommand(config.project.data!));
  const { logics: next } = await server.start({ plan_id: '5001' });
  // No panel has been shown in this session, so drawPocket has to find the name of the material by
  // itself.
  expect(next.pocket.drawPocket()?.title).toBe('双包占中-包套平板-四边包-左右上下');
});
