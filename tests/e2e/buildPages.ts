import { build, testSettings } from '../../tools/steps.mjs';

/** Builds the pages that the tests open, unless they are up to date. */
export default async function buildPages(): Promise<void> {
  const { ok, output } = await build(testSettings());
  if (!ok) throw new Error(`The pages could not be built:\n${output}`);
}
