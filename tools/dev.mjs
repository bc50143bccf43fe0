// npm run dev: pages that follow every change, and a back end that starts anew when its own files change.
import { spawn } from 'node:child_process';
import { install, stop } from './steps.mjs';

const PORT = 8080;
const BACKEND_PORT = 8081;

await install();
const { createServer } = await import('vite');
process.env.BACKEND = `http://127.0.0.1:${BACKEND_PORT}`;
const pages = await createServer({ server: { host: '127.0.0.1', port: PORT, strictPort: true } });
await pages.listen().catch((error) => stop(`The pages can't be served: ${error.message}.`));

// Replies name the address of the pages, which hands on to the back end what isn't a page.
const options = ['--port', String(BACKEND_PORT), '--public-host', `127.0.0.1:${PORT}`];
const backend = spawn(
  process.execPath,
  ['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'backend/main.ts', ...options],
  { stdio: 'inherit' },
);
backend.on('exit', () => process.exit());
process.on('exit', () => backend.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
