/*
 * Runs the command that sets the metal ruler mode, first with working storage and then with a
 * flush that throws, and compares the session's config, the stored settings and the prompts.
 */
import { expect, test, vi } from 'vitest';
import { ChangeMetalRulerModeCommand } from '@edit/edits/settings/ChangeMetalRulerModeCommand';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { LocalSettingsStore } from '@edit/framework/session/LocalSettingsStore';
import { openSession } from '@tests/fixtures/session';

test('the choice is kept for the next start; a storage that refuses it is reported, and the choice holds', () => {
  const { config, prompts } = openSession();
  new ChangeMetalRulerModeCommand(1).execute();
  expect(config.metalRulerMode).toBe(1);
  expect(LocalSettingsStore.getLocal(DesignConsts.TITLE).data.metalRulerMode).toBe(1);

  const full = vi.spyOn(LocalSettingsStore, 'flush').mockImplementation(() => {
    throw new Error('full');
  });
  new ChangeMetalRulerModeCommand(2).execute();
  // Restored before the checks, so that a failing one doesn't leave the broken flush behind.
  full.mockRestore();
  expect(config.metalRulerMode).toBe(2);
  expect(prompts).toEqual(['系统设置不允许使用共享对象缓存，当前设置不会被保存！']);
});
