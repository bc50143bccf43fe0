// npm run check: floors, loading without a screen, load order, the fields of records, and files that nothing needs or opens.
import { readdirSync, readFileSync } from 'node:fs';
import { findFaults } from './check/findFaults';
import { findStrays } from './check/findStrays';

const FOLDERS = ['src', 'backend', 'bench', 'tests', 'tools'];

const texts = new Map<string, string>();
for (const entry of readdirSync('.', { withFileTypes: true })) {
  const found = FOLDERS.includes(entry.name) ? readdirSync(entry.name, { recursive: true, encoding: 'utf8' }) : [];
  const files = entry.isFile() ? [entry.name] : found.map((file) => `${entry.name}/${file.replaceAll('\\', '/')}`);
  for (const file of files) if (/\.(ts|vue|mjs|css|html)$/.test(file)) texts.set(file, readFileSync(file, 'utf8'));
}
const programs = new Map([...texts].filter(([file]) => /^(src|backend)\/.*\.(ts|vue)$/.test(file)));
const faults = [...findFaults(programs), ...findStrays(texts)];
for (const { file, line, text } of faults) console.error(`${file}:${line}\n  ${text}\n`);
console.log(`${programs.size} files checked, ${faults.length} faults`);
process.exitCode = faults.length ? 1 : 0;
