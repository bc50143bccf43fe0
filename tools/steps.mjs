// What start, test and dev share. Nothing here needs a package: the first step is to install them.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);
mkdirSync('.cache', { recursive: true });

/** Ends the program with one sentence instead of a stack trace. */
export function stop(sentence) {
  console.error(sentence);
  process.exit(1);
}

/** For programs that run until they are told to end. npm starts them by way of a shell, and only tells that. */
export function endWithShell() {
  const shell = process.ppid;
  if (process.env.npm_lifecycle_event)
    setInterval(() => process.ppid === shell || process.kill(process.pid, 'SIGTERM'), 500).unref();
}

/**
 * Runs a command of the system or of an installed package.
 * @param {string} command with its arguments, parted by single blanks
 * @param {(text: string) => void} [show] gets the output as it comes
 * @param {Record<string, string | undefined>} [settings] of the command's own
 * @returns {Promise<{ ok: boolean, output: string, seconds: number }>}
 */
export function run(command, show, settings) {
  const start = Date.now();
  return new Promise((resolve) => {
    const [name, ...args] = command.split(' ');
    const path = join(root, 'node_modules', '.bin') + delimiter + process.env.PATH;
    const child = spawn(name, args, {
      // A test that builds the pages wants those that users get.
      env: {
        ...process.env,
        ...settings,
        NODE_ENV: undefined,
        PATH: path,
        ...(process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }),
      },
      shell: process.platform === 'win32',
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    const add = (text) => {
      output += text;
      show?.(text);
    };
    child.stdout.setEncoding('utf8').on('data', add);
    child.stderr.setEncoding('utf8').on('data', add);
    // This program waits for its command when it is interrupted: npm first puts back what it has half installed.
    let interrupted = false;
    const interrupt = () => {
      interrupted = true;
      child.kill();
    };
    process.on('SIGINT', interrupt).on('SIGTERM', interrupt);
    const end = (ok) => {
      process.off('SIGINT', interrupt).off('SIGTERM', interrupt);
      if (interrupted) process.exit(130);
      resolve({ ok, output, seconds: (Date.now() - start) / 1000 });
    };
    child.on('error', (error) => {
      add(`${name}: ${error.message}\n`);
      end(false);
    });
    child.on('close', (code) => end(code === 0));
  });
}

/** Installs the packages of the lock file, unless they are there. */
export async function install() {
  if (isInstalled()) return;
  console.log('Installing the packages …');
  const { ok, output, seconds } = await run(
    'npm ci --include=dev --no-audit --no-fund --loglevel=error --fetch-retry-maxtimeout=10000',
  );
  if (!ok) {
    writeFileSync('.cache/install.log', output);
    const isOffline = /ENOTFOUND|EAI_AGAIN|ECONNRE|ETIMEDOUT|ENETUNREACH|SOCKET_TIMEOUT/.test(output);
    const reason = isOffline
      ? "the package registry doesn't answer, is there a network?"
      : (/npm (?:error|ERR!) (?!code|errno|syscall|path|dest)(.+)/.exec(output)?.[1] ?? 'npm gave no reason');
    stop(`The packages could not be installed: ${reason} (All of it is in .cache/install.log.)`);
  }
  console.log(`Installed in ${seconds.toFixed(1)} s`);
}

/** Compares with npm's own note of what it has installed, so that packages added by hand count, too. */
function isInstalled() {
  const note = 'node_modules/.package-lock.json';
  if (!existsSync(note)) return false;
  const [wanted, present] = ['package-lock.json', note].map((file) => JSON.parse(readFileSync(file, 'utf8')).packages);
  // Optional ones are for other systems.
  return Object.keys(wanted).every(
    (name) => !name || wanted[name].optional || wanted[name].version === present[name]?.version,
  );
}

/** What the demo store's pages are built with. Its orders go their whole way on the phone. */
const DEMO = { VITE_APP_ADVANCING_STORE_ID: '125' };

/** Settings for the demo, beside those of the environment, unless src/.env has others. */
export const demoSettings = () => (existsSync('src/.env') ? {} : DEMO);

/** Vite reads the file by itself, and the back end only its environment. */
export function readSettings() {
  if (existsSync('src/.env')) process.loadEnvFile('src/.env');
}

const settingsOf = (env) => Object.fromEntries(Object.entries(env).filter(([name]) => name.startsWith('VITE_')));

/** Tests know the demo's pages, whatever is set on this machine. */
export const testSettings = () => ({
  ...Object.fromEntries(Object.keys(settingsOf(process.env)).map((name) => [name, undefined])),
  ...DEMO,
  ENV_FILE: 'none',
});

/**
 * Builds the pages, unless nothing has changed since the last time.
 * @param {Record<string, string | undefined>} settings beside those of the environment and of src/.env
 */
export async function build(settings = {}) {
  const parts = ['keepEarlier', 'loadAhead', 'packTexts'].map((name) => `tools/${name}.ts`);
  const files = ['package-lock.json', 'vite.config.ts', ...parts];
  for (const file of readdirSync('src', { recursive: true })) files.push(join('src', file));
  const states = files.sort().map((file) => `${file} ${statSync(file).size} ${statSync(file).mtimeMs}`);
  const env = JSON.stringify({ ...settingsOf(process.env), ...settings });
  const wanted = createHash('sha256').update(states.join()).update(env).digest('hex');
  const stamp = '.cache/built';
  if (existsSync('dist') && existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted)
    return { ok: true, output: '', seconds: 0 };
  console.log('Building the pages …');
  rmSync(stamp, { force: true });
  const result = await run('vite build --logLevel warn', undefined, settings);
  if (result.ok) writeFileSync(stamp, wanted);
  return result;
}
