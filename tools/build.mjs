// npm run build: makes the pages that a server is given, in dist.
import { build, install, stop } from './steps.mjs';

await install();
const { ok, output, seconds } = await build();
if (!ok) stop(`The pages could not be built:\n${output.trim()}`);
console.log(seconds ? `Built in ${seconds.toFixed(1)} s: dist` : 'Nothing has changed since the last build: dist');
