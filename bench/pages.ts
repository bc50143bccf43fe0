import { type Browser, type CDPSession, chromium } from 'playwright';
import { type RunningBackend, startBackend } from '../backend/server';
import { chromiumArgs, findChromium } from '../tools/chromium.mjs';
import { build } from '../tools/steps.mjs';

interface Opened {
  readonly site: RunningBackend;
  readonly browser: Browser;
  close(): Promise<void>;
}

/** Serves the built pages with a new demo store behind them. */
export const openStore = (): Promise<RunningBackend> =>
  startBackend({ port: 0, dataDir: ':memory:', staticDir: 'dist' });

/** The built pages with a new demo store behind them, and a browser that shows them. */
export async function openPages(...flags: readonly string[]): Promise<Opened> {
  const { ok, output } = await build();
  if (!ok) throw new Error(`The pages could not be built:\n${output}`);
  const site = await openStore();
  const browser = await chromium.launch({
    executablePath: findChromium() ?? undefined,
    args: [...chromiumArgs, ...flags],
  });
  return {
    site,
    browser,
    close: async () => {
      await browser.close();
      await site.close();
    },
  };
}

/** @param latency in ms @param speed in Mbit/s */
export async function limitNetwork(devtools: CDPSession, latency: number, speed: number): Promise<void> {
  const throughput = (speed * 1e6) / 8;
  await devtools.send('Network.enable');
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  });
}

export const SLOW_PHONE = 'a processor 4 times slower, 1.6 Mbit/s and 150 ms for each request';

export async function beSlowPhone(devtools: CDPSession): Promise<void> {
  await limitNetwork(devtools, 150, 1.6);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}
