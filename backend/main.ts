import { parseArgs } from 'node:util';
import { demoAccounts } from './accounts';
import { startBackend } from './server';

/*
 * node --import tsx backend/main.ts [--port 8080] [--data .data] [--pages dist] [--host 0.0.0.0] [--public-host host:port] [--test]
 *
 * Each can be set in the environment too: BACKEND_PORT, BACKEND_DATA and so on. BACKEND_PASSWORD replaces the password
 * of the demo accounts; it has no argument, since those are visible to everybody on the machine.
 */
const { env } = process;
const { values } = parseArgs({
  options: {
    port: { type: 'string', default: env.BACKEND_PORT || '8080' },
    data: { type: 'string', default: env.BACKEND_DATA || '.data' },
    pages: { type: 'string', default: env.BACKEND_PAGES || 'dist' },
    host: { type: 'string', default: env.BACKEND_HOST || '127.0.0.1' },
    'public-host': { type: 'string', default: env.BACKEND_PUBLIC_HOST },
    test: { type: 'boolean', default: env.BACKEND_TEST === '1' },
  },
});
const password = env.BACKEND_PASSWORD || undefined;

try {
  const backend = await startBackend({
    port: Number(values.port),
    dataDir: values.data,
    staticDir: values.pages,
    host: values.host,
    publicHost: values['public-host'],
    testMode: values.test,
    password,
  });
  console.log(`Ready: ${backend.url}`);
  console.log(`  编辑器: ${backend.url}static/edit/index.html`);
  for (const account of demoAccounts) {
    console.log(`  ${account.role}: ${account.name} / ${password ? '(BACKEND_PASSWORD)' : account.password}`);
  }
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => void backend.close());
} catch (error) {
  const { code, message } = error as NodeJS.ErrnoException;
  const isTaken = code === 'EADDRINUSE';
  console.error(isTaken ? `Port ${values.port} is taken: stop its program or choose another --port.` : message);
  process.exitCode = 1;
}
