import { assign } from '@edit/framework/records/assign';

/** Larger files aren't taken, in bytes. */
const LARGEST = 2048 * 1024;
/** Longer side of what is kept, in pixels. */
const LONGEST = 1024;
const QUALITY = 0.8;

/** A photo as a data address, small enough to be kept in a plan. None for files that are too large or no pictures. */
export async function readPhoto(file: File): Promise<string | null> {
  if (!file.type.includes('image') || file.size > LARGEST) return null;
  const address = URL.createObjectURL(file);
  const picture = new Image();
  picture.src = address;
  try {
    await picture.decode();
    return shrink(picture);
  } catch {
    return null; // no picture, whatever its type says
  } finally {
    URL.revokeObjectURL(address);
  }
}

function shrink(picture: HTMLImageElement): string {
  const { naturalHeight, naturalWidth } = picture;
  const scale = Math.min(LONGEST / Math.max(naturalWidth, naturalHeight), 1);
  const [width, height] = [naturalWidth, naturalHeight].map((side) => Math.max(Math.floor(side * scale), 1)) as [
    number,
    number,
  ];
  const canvas = assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  // The format knows no transparency, which would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, width, height);
  context.drawImage(picture, 0, 0, width, height);
  return canvas.toDataURL('image/jpeg', QUALITY);
}
