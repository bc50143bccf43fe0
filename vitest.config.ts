import vue from '@vitejs/plugin-vue';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { chromiumArgs, findChromium } from './tools/chromium.mjs';
import { browserCommands } from './tests/fixtures/runner/browserCommands.ts';
import { findPackageModules } from './tools/findImports.ts';
import { alias } from './vite.config.ts';

const dom = 'tests/**/*.dom.test.ts';
const browser = 'tests/**/*.browser.test.ts';
const pages = 'tests/e2e/**/*.test.ts';
const screen = { width: 1280, height: 800 };

/** Take over a minute. Whichever began last would have the machine to itself in the end. */
const LONGEST = /e2e\/(drawing|preview|model3d|choosers|editorTools|sales)\./;

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    return [true, false].flatMap((isLong) => sorted.filter(({ moduleId }) => LONGEST.test(moduleId) === isLong));
  }
}

export default defineConfig({
  plugins: [vue()],
  resolve: { alias },
  // One that is found later would reload the page in the middle of a test.
  optimizeDeps: { include: findPackageModules('src/static/edit', Object.keys(alias)) },
  test: {
    setupFiles: ['tests/fixtures/runner/nextFile.ts'],
    experimental: { fsModuleCache: true }, // most tests load the whole editor
    retry: process.env.CI ? 2 : 0, // there, a machine that halts for a moment must not stop a delivery
    testTimeout: 30_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        extends: true,
        test: {
          name: 'node',
          include: ['tests/**/*.test.ts'],
          exclude: [dom, browser, pages],
          environment: 'node',
          isolate: false,
        },
      },
      { extends: true, test: { name: 'dom', include: [dom], environment: 'happy-dom' } },
      {
        extends: true,
        resolve: {
          alias: [{ find: /.*\/backend\/demo\/DemoStore$/, replacement: '/tests/fixtures/runner/demoStore.ts' }],
        },
        test: {
          name: 'browser',
          testTimeout: 60_000, // pages are drawn without a graphics card, several at a time
          include: [browser],
          isolate: false,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: screen,
            instances: [{ browser: 'chromium' }],
            commands: browserCommands,
            expect: {
              toMatchScreenshot: {
                // One picture for all systems: their fonts differ less than the tolerance.
                resolveScreenshotPath: ({ root, testFileDirectory, arg, ext }) =>
                  `${root}/${testFileDirectory}/pictures/${arg}${ext}`,
              },
            },
            // Without a browser these tests fail; they are never left out.
            provider: playwright({
              contextOptions: { viewport: screen }, // a smaller one would shrink the page under test
              launchOptions: { executablePath: findChromium() ?? 'chromium', args: chromiumArgs },
            }),
          },
        },
      },
      // The built pages on back ends of their own, as a user meets them.
      {
        extends: true,
        test: {
          name: 'pages',
          include: [pages],
          globalSetup: 'tests/e2e/buildPages.ts',
          setupFiles: ['tests/fixtures/runner/nextSite.ts'],
          isolate: false,
          testTimeout: 180_000, // what hangs gives up by itself long before
          sequence: { groupOrder: 1 }, // last, with the machine for themselves
          maxWorkers: 6,
        },
      },
    ],
  },
});
