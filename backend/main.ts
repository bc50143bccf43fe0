import { parseArgs } from 'node:util';
import { demoAccounts } from './accounts';
import { buildDemoStore } from './demo/DemoStore';
import { startBackend } from './server';

/*
 * node --import tsx backend/main.ts [--port 8080] [--data .data] [--pages dist] [--host 0.0.0.0]
 *   [--public-url https://shop.example] [--frame-hosts https://app.example,…] [--approve-after 30]
 *   [--time-zone Asia/Shanghai] [--test]
 *
 * Each can be set in the environment too: BACKEND_PORT, BACKEND_DATA and so on. BACKEND_PASSWORD replaces the password
 * of the demo accounts; it has no argument, since those are visible to everybody on the machine.
 */
const { env } = process;
const password = env.BACKEND_PASSWORD || undefined;

function readOptions() {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: env.BACKEND_PORT || '8080' },
      data: { type: 'string', default: env.BACKEND_DATA || '.data' },
      pages: { type: 'string', default: env.BACKEND_PAGES || 'dist' },
      host: { type: 'string', default: env.BACKEND_HOST || '127.0.0.1' },
      'public-url': { type: 'string', default: env.BACKEND_PUBLIC_URL || undefined },
      'frame-hosts': { type: 'string', default: env.BACKEND_FRAME_HOSTS || '' },
      'approve-after': { type: 'string', default: env.BACKEND_APPROVE_AFTER || undefined },
      'time-zone': { type: 'string', default: env.BACKEND_TIME_ZONE || 'Asia/Shanghai' },
      test: { type: 'boolean', default: env.BACKEND_TEST === '1' },
    },
  });
  const port = Number(values.port);
  if (Number.isInteger(port) && port >= 0 && port < 65536) return { ...values, port };
  throw new Error(`${values.port} is no port: they go from 1 to 65535.`);
}

try {
  const { port, data, pages, host, test, ...others } = readOptions();
  env.TZ = new Intl.DateTimeFormat('en', { timeZone: others['time-zone'] }).resolvedOptions().timeZone; // days begin when they do in the store, wherever the program runs
  const frameHosts = others['frame-hosts'].split(',').flatMap((origin) => origin.trim() || []);
  // How long a store that asks to join waits, in seconds; "never" leaves it to somebody else.
  const { 'approve-after': wait } = others;
  const settings = {
    port,
    dataDir: data,
    staticDir: pages,
    host,
    publicUrl: others['public-url'],
    frameHosts,
    testMode: test,
    password,
    approveAfter: wait === undefined ? undefined : Number.isNaN(Number(wait)) ? Infinity : Number(wait),
  };
  const demo = buildDemoStore();
  const backend = await startBackend({
    ...settings,
    demo,
    onFailure: (reason) => {
      console.error(`Nothing can be stored any more in ${data}. ${reason}`);
      process.exitCode = 1;
      void backend.close();
    },
  });
  console.log(`Ready: ${backend.url}`);
  console.log(`  Editor: ${backend.url}static/edit/index.html`);
  console.log(`  A window in 3D: ${backend.url}win/?url=${String(demo.publishedModels[0]?.model)}`);
  for (const account of demoAccounts)
    console.log(`  ${account.role}: ${account.name} / ${password ? '(BACKEND_PASSWORD)' : account.password}`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => void backend.close());
} catch (error) {
  console.error(explain(error as NodeJS.ErrnoException));
  process.exitCode = 1;
}

/** One sentence for the user, in place of a stack trace. */
function explain({ code, message, ...details }: NodeJS.ErrnoException): string {
  const { port } = details as { port?: number };
  if (code === 'EADDRINUSE') return `Port ${port} is taken: stop its program, or choose another one with --port.`;
  if (!code?.startsWith('ERR_PARSE_ARGS')) return message;
  // Node goes on with advice that is of no use here; npm keeps arguments to itself unless two dashes come first.
  return `${message.split('. ')[0]}: arguments are written as in "npm start -- --port 9000".`;
}
