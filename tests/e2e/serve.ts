import type { TestProject } from 'vitest/node';
import { startBackend } from '../../backend/server';
import { build } from '../../tools/steps.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built pages and the back end answer, without a closing slash. */
    address: string;
  }
}

export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  const { ok, output } = await build(); // unless the pages are up to date
  if (!ok) throw new Error(`The pages could not be built:\n${output}`);
  const backend = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'dist', testMode: true });
  project.provide('address', backend.url.replace(/\/$/, ''));
  return () => backend.close();
}
