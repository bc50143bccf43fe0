import { phone } from '@phone/platform/Phone';
import { settle } from './settle';

/** Removes the app's own copies of what has been sent. The user's pictures are elsewhere. */
export async function dropCopies(...paths: string[]): Promise<void> {
  const copies = paths.filter((path) => path.startsWith('_doc/'));
  await Promise.all(copies.map((path) => settle(() => phone.files.remove(path))));
}
