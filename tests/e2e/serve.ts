import type { TestProject } from 'vitest/node';
import { preview } from 'vite';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built pages answer, without a closing slash. */
    address: string;
  }
}

export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  const server = await preview({ preview: { port: 0 }, logLevel: 'error' });
  project.provide('address', server.resolvedUrls!.local[0]!.replace(/\/$/, ''));
  return () => server.close();
}
