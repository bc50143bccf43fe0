// npm run seed: makes the plans of the demo store anew, after their designs or the editor have changed.
import { mkdirSync, writeFileSync } from 'node:fs';
import { makeDemoPlans } from '../tests/fixtures/demoPlans';

const folder = 'backend/demo/plans';
mkdirSync(folder, { recursive: true });
const plans = [...makeDemoPlans()];
for (const [id, file] of plans) writeFileSync(`${folder}/${id}.json`, file);
console.log(`${plans.length} plans written to ${folder}`);
process.exit(); // the editor's start leaves timers behind
