import { execFileSync } from 'node:child_process';

/** Drawing with WebGL works without a graphics card, and nothing is asked of the network. */
export const chromiumArgs = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--disable-gpu-compositing', // without a card, all but WebGL is drawn faster and always the same without it
  '--disable-background-networking',
];

/** The browser for tests and pictures: the setting CHROMIUM, or the first one on the PATH. */
export function findChromium() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  return process.env.CHROMIUM || names.map((name) => ask('which', name)).find(Boolean) || null;
}

/**
 * Installs a browser and a Chinese font where they are missing and the system lets us.
 * @param {typeof import('./steps.mjs').run} run
 * @returns what is still missing, as a sentence for the user
 */
export async function installChromium(run) {
  const packages = [];
  if (!findChromium()) packages.push('chromium');
  if (process.platform === 'linux' && !ask('fc-list', ':lang=zh')) packages.push('fontconfig', 'fonts-noto-cjk');
  if (!packages.length) return null;

  const names = packages.join(' ');
  if (process.getuid?.() === 0 && ask('which', 'apt-get')) {
    console.log(`Installing ${names} …`);
    await run('apt-get update');
    const { ok, output } = await run(`apt-get install -y --no-install-recommends ${names}`);
    return ok ? null : `${names} could not be installed: ${output.trim().split('\n').at(-1)}`;
  }
  return `The browser tests need ${names}: install it (on Debian: apt-get install ${names}), or set CHROMIUM to the path of a Chrome or Chromium.`;
}

function ask(command, argument) {
  try {
    return execFileSync(command, [argument], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
  } catch {
    return ''; // no such command, or it found nothing
  }
}
