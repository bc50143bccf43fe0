// npm run seed: makes the plans of the demo store anew, after their designs or the editor have changed.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { makeDemoPlans } from '../tests/fixtures/demoPlans';

const folder = 'backend/demo';
const files = [...makeDemoPlans()];
for (const [path, text] of files) {
  mkdirSync(dirname(`${folder}/${path}`), { recursive: true });
  writeFileSync(`${folder}/${path}`, text);
}
console.log(`${files.length} files written to ${folder}`);
process.exit(); // the editor's start leaves timers behind
