import { assign } from '@edit/framework/records/assign';

/** Opens the browser's file chooser. Nothing when the user gives up. */
export function chooseFiles(accept: string, multiple: boolean): Promise<File[]> {
  return new Promise((resolve) => {
    const input = assign(document.createElement('input'), { type: 'file', accept, multiple });
    input.addEventListener('change', () => resolve([...(input.files ?? [])]));
    input.addEventListener('cancel', () => resolve([]));
    input.click();
  });
}

/** A JPEG with both sides scaled. */
export async function shrinkPicture(picture: Blob, scale: number, quality: number): Promise<Blob> {
  const image = await createImageBitmap(picture).catch((cause: unknown) => {
    throw new Error('无法读取该图片', { cause }); // phones know kinds that browsers don't
  });
  try {
    const canvas = document.createElement('canvas');
    canvas.width = Math.max(1, Math.round(image.width * scale));
    canvas.height = Math.max(1, Math.round(image.height * scale));
    const context = canvas.getContext('2d')!;
    context.fillStyle = '#fff'; // sketches may have no ground
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    return await new Promise((resolve, reject) =>
      canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('图片无法压缩'))), 'image/jpeg', quality),
    );
  } finally {
    image.close();
  }
}
