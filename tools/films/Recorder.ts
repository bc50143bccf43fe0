import { writeFileSync } from 'node:fs';
import type { Browser, CDPSession, Locator, Page } from 'playwright';

interface Frame {
  readonly at: number;
  readonly data: string;
}

interface Press {
  readonly at: number;
  readonly x: number;
  readonly y: number;
}

interface Caption {
  readonly at: number;
  readonly text: string;
}

/** How long a caption needs before the next step, and the pointer on its way, in ms. */
const READING = 1400;
const MOVING = 500;

/** Films what happens in a page, with captions and a pointer. */
export class Recorder {
  private readonly frames: Frame[] = [];
  private readonly presses: Press[] = [];
  private readonly captions: Caption[] = [];
  private session: CDPSession | undefined;
  private start = 0;

  constructor(public page: Page) {}

  /** Goes on in another window. */
  async follow(page: Page): Promise<void> {
    await this.session?.send('Page.stopScreencast').catch(() => undefined);
    this.page = page;
    this.start ||= performance.now();
    const session = (this.session = await page.context().newCDPSession(page));
    session.on('Page.screencastFrame', ({ data, sessionId }) => {
      if (session === this.session) this.frames.push({ at: this.now, data });
      void session.send('Page.screencastFrameAck', { sessionId }).catch(() => undefined);
    });
    await session.send('Page.startScreencast', { format: 'jpeg', quality: 85 });
  }

  private get now(): number {
    return performance.now() - this.start;
  }

  async say(text: string): Promise<void> {
    this.captions.push({ at: this.now, text });
    await this.page.waitForTimeout(READING);
  }

  /** Moves the pointer there and presses. */
  async press(target: Locator): Promise<void> {
    await target.scrollIntoViewIfNeeded();
    const { height, width, x, y } = (await target.boundingBox())!;
    await this.pressAt(x + width / 2, y + height / 2);
  }

  /** The same where another window opens, in which the film goes on. */
  async open(target: Locator): Promise<void> {
    const opening = this.page.waitForEvent('popup');
    await this.press(target);
    const page = await opening;
    // Drops what was filmed since the press: the browser has shown a notice over the old window.
    const { at } = this.presses.at(-1)!;
    while (this.frames.length && this.frames.at(-1)!.at > at) this.frames.pop();
    await page.waitForLoadState();
    await this.follow(page);
  }

  async pressAt(x: number, y: number): Promise<void> {
    this.presses.push({ at: this.now + MOVING, x, y });
    await this.page.waitForTimeout(MOVING + 150);
    await this.page.mouse.click(x, y);
    await this.page.waitForTimeout(500);
  }

  async type(target: Locator, text: string): Promise<void> {
    await this.press(target);
    await target.fill('');
    await target.pressSequentially(text, { delay: 90 });
  }

  /**
   * Writes the film, its first picture and its length side by side. It is encoded by the browser, as fast as it is seen.
   * @param place of the files, without their endings
   */
  async write(browser: Browser, place: string, [width, height]: readonly [number, number]): Promise<void> {
    await this.page.waitForTimeout(800);
    await this.session?.send('Page.stopScreencast').catch(() => undefined);
    const seconds = this.now / 1000;
    const page = await browser.newPage();
    await page.evaluate('globalThis.__name = (value) => value'); // the compiler's mark on functions
    const { film, poster } = await page.evaluate(encode, {
      frames: this.frames,
      presses: this.presses,
      captions: this.captions,
      width,
      height,
      length: seconds * 1000,
      moving: MOVING,
    });
    await page.close();
    writeFileSync(`${place}.mp4`, Buffer.from(film, 'base64'));
    writeFileSync(`${place}.jpg`, Buffer.from(poster, 'base64'));
    writeFileSync(`${place}.json`, `{ "seconds": ${Math.round(seconds)} }\n`);
  }
}

interface Film {
  readonly frames: readonly Frame[];
  readonly presses: readonly Press[];
  readonly captions: readonly Caption[];
  readonly width: number;
  readonly height: number;
  readonly length: number;
  readonly moving: number;
}

/** Runs in a page: nothing from outside is known here. */
async function encode({ captions, frames, height, length, moving, presses, width }: Film) {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d')!;
  const last = <T extends { readonly at: number }>(list: readonly T[], time: number): T | undefined =>
    list.findLast(({ at }) => at <= time);

  const images = await Promise.all(
    frames.map(async ({ at, data }) => {
      const blob = await (await fetch(`data:image/jpeg;base64,${data}`)).blob();
      return { at, image: await createImageBitmap(blob) };
    }),
  );

  const drawPointer = (time: number, scale: number, left: number): void => {
    const next = presses.find(({ at }) => at > time && at - time < moving);
    const from = last(presses, time);
    const to = next ?? from;
    if (!to) return;
    const share = next && from ? 1 - (next.at - time) / moving : 1;
    const way = share * share * (3 - 2 * share);
    const x = left + ((from ?? to).x + (to.x - (from ?? to).x) * way) * scale;
    const y = ((from ?? to).y + (to.y - (from ?? to).y) * way) * scale;
    const isPressed = from !== undefined && time - from.at < 350;
    context.beginPath();
    context.arc(x, y, isPressed ? 17 : 12, 0, 2 * Math.PI);
    context.fillStyle = isPressed ? 'rgb(25 106 210 / 45%)' : 'rgb(25 106 210 / 25%)';
    context.fill();
    context.lineWidth = 2;
    context.strokeStyle = '#ffffff';
    context.stroke();
  };

  const draw = (time: number): void => {
    context.fillStyle = '#f5f6f7';
    context.fillRect(0, 0, width, height);
    const image = (last(images, time) ?? images[0])?.image;
    if (image) {
      const scale = Math.min(width / image.width, height / image.height);
      const left = (width - image.width * scale) / 2;
      context.drawImage(image, left, 0, image.width * scale, image.height * scale);
      drawPointer(time, scale, left);
    }
    const caption = last(captions, time)?.text;
    if (!caption) return;
    context.font = '600 20px "Noto Sans CJK SC", sans-serif';
    const wide = context.measureText(caption).width + 40;
    context.fillStyle = 'rgb(27 36 48 / 82%)';
    context.beginPath();
    context.roundRect((width - wide) / 2, height - 58, wide, 42, 10);
    context.fill();
    context.fillStyle = '#ffffff';
    context.textAlign = 'center';
    context.fillText(caption, width / 2, height - 30);
  };

  const base64 = async (blob: Blob): Promise<string> => {
    const reader = new FileReader();
    const read = new Promise((resolve) => (reader.onload = resolve));
    reader.readAsDataURL(blob);
    await read;
    return (reader.result as string).split(',')[1]!;
  };

  draw(length / 2);
  const poster = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8));

  const recorder = new MediaRecorder(canvas.captureStream(12), {
    mimeType: 'video/mp4;codecs=avc1',
    videoBitsPerSecond: 500_000,
  });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const ended = new Promise((resolve) => (recorder.onstop = resolve));
  recorder.start();
  const start = performance.now();
  while (performance.now() - start < length) {
    draw(performance.now() - start);
    await new Promise((resolve) => setTimeout(resolve, 80));
  }
  recorder.stop();
  await ended;
  return { film: await base64(new Blob(parts)), poster: await base64(poster!) };
}
