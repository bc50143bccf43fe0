/*
 * Opens a served plan and shows the casing panel, waiting until it is set visible: by then the
 * frame's depth has gone from 0 to 70.
 */
import { EditorServer } from '@tests/fixtures/editorServer';
import { expect, test } from 'vitest';

const server = EditorServer.forTests();

test('an opened plan knows the depth of its frame once its casing is chosen', async () => {
  const { logics, views } = await server.start({ plan_id: '5001' });
  expect(logics.pocket.frameWeight).toBe(0); // its profiles come when somebody needs them
  await new Promise((setVisible) => {
    views.setPanel('pocketPanel', { setVisible });
    logics.pocket.displayView(true);
  });
  expect(logics.pocket.frameWeight).toBe(70);
});
