// npm run dev: pages that follow every change, and a back end that starts anew when its own files change.
import { spawn } from 'node:child_process';
import { createServer as createSocket } from 'node:net';
import { parseArgs } from 'node:util';
import { demoSettings, endWithShell, install, readSettings, stop } from './steps.mjs';

const { values } = parseArgs({ options: { port: { type: 'string', default: '8080' } } });
const PORT = Number(values.port);

endWithShell();
await install();
readSettings();
const { createServer } = await import('vite');
const backendPort = await findPort();
Object.assign(process.env, { ...demoSettings(), ...process.env }, { BACKEND: `http://127.0.0.1:${backendPort}` });
const pages = await createServer({ server: { host: '127.0.0.1', port: PORT, strictPort: true } });
await pages.listen().catch((error) => stop(`The pages can't be served: ${error.message}. Stop its program first.`));

// Without its folder, a file is followed only until git or an editor replaces it.
const folders = ['--include', 'backend/**/*.ts'];
// Replies name the address of the pages, which hands on to the back end what isn't a page.
const options = ['--port', String(backendPort), '--public-url', `http://127.0.0.1:${PORT}`];
const backend = spawn(
  process.execPath,
  ['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', ...folders, 'backend/main.ts', ...options],
  { stdio: 'inherit' },
);
backend.on('exit', () => process.exit());
process.on('exit', () => backend.kill());
process.on('SIGTERM', () => process.exit());
// A terminal sends the signal to the back end, too, which ends by itself: a second one would make it complain.
process.on('SIGINT', () => setTimeout(() => process.exit(), 1000));

/** Finds a free port, which only the pages need to know. */
function findPort() {
  return new Promise((resolve) => {
    const socket = createSocket().listen(0, '127.0.0.1', () => {
      const { port } = socket.address();
      socket.close(() => resolve(port));
    });
  });
}
