/** Larger files aren't taken, in bytes. */
const LARGEST = 2048 * 1024;
/** Longer side of what is kept, in pixels. */
const LONGEST = 1024;
const QUALITY = 0.8;

/** A photo as a data address, small enough to be kept in a plan. None for files that are too large or no pictures. */
export async function readPhoto(file: File): Promise<string | null> {
  if (!file.type.includes('image') || file.size > LARGEST) return null;
  const picture = await createImageBitmap(file).catch(() => null); // whatever it claims to be
  if (!picture) return null;
  const scale = Math.min(LONGEST / Math.max(picture.width, picture.height), 1);
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(Math.floor(picture.width * scale), 1);
  canvas.height = Math.max(Math.floor(picture.height * scale), 1);
  const context = canvas.getContext('2d')!;
  // The format knows no transparency, which would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.toDataURL('image/jpeg', QUALITY);
}
