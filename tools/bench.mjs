// npm run bench [-- WORD]: prints the figures of bench/*.bench.ts, or of those with the word in their name.
import { spawnSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { install, stop } from './steps.mjs';

const word = process.argv[2] ?? '';
const files = readdirSync('bench').filter((file) => file.endsWith('.bench.ts') && file.includes(word));
if (!files.length) stop(`No benchmark in bench/ has "${word}" in its name.`);
await install();

// One after the other and each in a process of its own, so that none slows or fills another's.
for (const file of files) {
  console.log(`\n== ${file}`);
  const { status } = spawnSync(process.execPath, ['--import', 'tsx', `bench/${file}`], { stdio: 'inherit' });
  if (status !== 0) process.exitCode = 1;
}
