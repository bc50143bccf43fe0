import { assign } from '@edit/framework/records/assign';
import { PhoneUtil } from '@edit/kit/PhoneUtil';

/**
 * Puts a picture among the phone's own; a browser downloads it.
 * @returns whether the user has to be told: a browser does that itself
 */
export async function savePicture(canvas: HTMLCanvasElement): Promise<boolean> {
  const url = canvas.toDataURL('image/png');
  const { device } = PhoneUtil;
  if (device?.savePicture) {
    await device.savePicture(url);
    return true;
  }
  assign(document.createElement('a'), { href: url, download: `${Date.now()}.png` }).click();
  return false;
}
