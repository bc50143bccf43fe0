import { existsSync } from 'node:fs';
import type { TestProject } from 'vitest/node';
import { startBackend } from '../../backend/server';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built pages and the back end answer, without a closing slash. */
    address: string;
  }
}

export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  if (!existsSync('dist')) throw new Error('These tests open the built pages: run `npx vite build` first.');
  const backend = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'dist', testMode: true });
  project.provide('address', backend.url.replace(/\/$/, ''));
  return () => backend.close();
}
