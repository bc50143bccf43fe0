// npm run check: layers, loading without a screen, load order and the fields of records.
import { readdirSync, readFileSync } from 'node:fs';
import { findFaults } from './check/findFaults';

const texts = new Map<string, string>();
for (const entry of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
  const file = `src/${entry.replaceAll('\\', '/')}`;
  if (/\.(ts|vue)$/.test(file)) texts.set(file, readFileSync(file, 'utf8'));
}
const faults = findFaults(texts);
for (const { file, line, text } of faults) console.error(`${file}:${line}\n  ${text}\n`);
console.log(`${texts.size} files checked, ${faults.length} faults`);
process.exitCode = faults.length ? 1 : 0;
