import { phone } from '@phone/platform/Phone';

/** How an operation on the phone ended. It never rejects; `msg` is its value, or the reason of a failure. */
export type Outcome<T = unknown> =
  { readonly suc: true; readonly msg: T } | { readonly suc: false; readonly msg: string };

export async function settle<T>(work: () => Promise<T>): Promise<Outcome<T>> {
  try {
    return { suc: true, msg: await work() };
  } catch (error) {
    return { suc: false, msg: error instanceof Error ? error.message : String(error) };
  }
}

/** In bytes. What is not larger goes out as it is. */
const LIMIT = 524_288;

/**
 * A picture has both sides in its bytes: half of each leaves a quarter. What is read off a photo of the site, such as a
 * tape measure, must still be legible.
 * @param share of the bytes that is to be left
 */
const sidesFor = (share: number): number => Math.max(share, Math.min(0.5, Math.sqrt(share)));

/** Shrinks a photo before it is uploaded. Gives the path of the one to send. */
export function compressImage(path: string): Promise<Outcome<string>> {
  return settle(async () => {
    const { size } = await phone.files.read(path);
    console.log('压缩前图片信息:', { path, size });
    if (size <= LIMIT) return path;
    const scale = `${Math.floor(sidesFor(LIMIT / size) * 100)}%`;
    const to = await freeName(path.replace(/\.(jpe?g|png)$/i, ''));
    await phone.shrinkImage({ from: path, to, scale, quality: 0.8 });
    console.log('压缩后图片信息:', { path: to, size: (await phone.files.read(to)).size });
    return to;
  });
}

/** The same photo may be sent twice. */
async function freeName(stem: string): Promise<string> {
  for (let count = 1; ; count++) {
    const path = `${stem}_compress${count > 1 ? count : ''}.jpg`;
    if (!(await phone.files.exists(path))) return path;
  }
}
