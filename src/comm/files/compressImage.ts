import { phone } from '@phone/platform/Phone';
import { scaleFor } from '@phone/platform/scaleFor';
import { type Outcome, settle } from './settle';

/** Shrinks a photo before it is uploaded. Gives the path of the one to send. */
export function compressImage(path: string): Promise<Outcome<string>> {
  return settle(async () => {
    const { size } = await phone.files.read(path);
    console.log('压缩前图片信息:', { path, size });
    if (scaleFor(size) === 1) return path;
    const scale = `${Math.floor(scaleFor(size) * 100)}%`;
    const to = await freeName(path.replace(/\.(jpe?g|png)$/i, ''));
    await phone.shrinkImage({ from: path, to, scale, quality: 0.8 });
    console.log('压缩后图片信息:', { path: to, size: (await phone.files.read(to)).size });
    return to;
  });
}

/** A free name for the copy, since the same photo may be sent twice. */
async function freeName(stem: string): Promise<string> {
  for (let count = 1; ; count++) {
    const path = `${stem}_compress${count > 1 ? count : ''}.jpg`;
    if (!(await phone.files.exists(path))) return path;
  }
}
