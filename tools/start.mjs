// npm start [-- --port 9000]: installs and builds what is missing, then serves the pages with the demo store.
// The arguments are those of backend/main.ts.
import { build, demoSettings, install, readSettings, stop } from './steps.mjs';

// npm runs this by way of a shell, and hands its signals on to that alone.
const shell = process.ppid;
if (process.env.npm_lifecycle_event)
  setInterval(() => process.ppid === shell || process.kill(process.pid, 'SIGTERM'), 500).unref();

await install();
const { ok, output } = await build(demoSettings());
if (!ok) stop(`The pages could not be built:\n${output.trim()}`);

readSettings();
const { register } = await import('tsx/esm/api');
register();
await import('../backend/main.ts');
