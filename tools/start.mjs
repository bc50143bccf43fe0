// npm start [-- --port 9000]: installs and builds what is missing, then serves the pages with the demo store.
// The arguments are those of backend/main.ts.
import { build, demoSettings, endWithShell, install, readSettings, stop } from './steps.mjs';

endWithShell();
await install();
const { ok, output } = await build(demoSettings());
if (!ok) stop(`The pages could not be built:\n${output.trim()}`);

readSettings();
const { register } = await import('tsx/esm/api');
register();
await import('../backend/main.ts');
