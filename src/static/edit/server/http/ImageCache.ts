import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';
import { openDatabase, settled } from '@edit/framework/session/openDatabase';
import { type Texture, TextureLoaderPool } from './TextureLoaderPool';

const TABLE = 'imgs';

/** Keeps pictures in the browser, as data addresses. */
export class ImageCache extends NoInstance {
  private static opening: Promise<IDBDatabase> | null = null;

  /** Rejects when the picture can't be loaded. */
  static async load(url: string): Promise<Texture> {
    const { loader } = TextureLoaderPool;
    if (!loader) throw new Error('no screen to show pictures on');
    return loader((await ImageCache.find(url)) ?? (await ImageCache.fetch(url)));
  }

  /**
   * For elements of the page: the copy that is kept, also when it is made only now. An element that got the picture's own
   * address meanwhile would fetch it a second time. A server may keep its pictures from being copied, but not from being shown.
   */
  static async addressOf(url: string): Promise<string> {
    try {
      return (await ImageCache.find(url)) ?? (await ImageCache.fetch(url));
    } catch (error) {
      Logger.log(error);
      return url;
    }
  }

  /** At its natural size; an empty canvas without a picture. */
  static cloneImage(image: HTMLImageElement | null): HTMLCanvasElement {
    const canvas = document.createElement('canvas');
    if (!image) return canvas;
    canvas.width = image.naturalWidth;
    canvas.height = image.naturalHeight;
    canvas.getContext('2d')!.drawImage(image, 0, 0);
    return canvas;
  }

  private static async find(url: string): Promise<string | undefined> {
    try {
      const entry = await settled<{ file: string } | undefined>(
        (await ImageCache.table('readonly')).index('url').get(url),
      );
      return entry?.file;
    } catch (error) {
      Logger.log(error); // then it is loaded anew
      return undefined;
    }
  }

  private static async fetch(url: string): Promise<string> {
    const image = new Image();
    image.crossOrigin = 'anonymous';
    image.src = url;
    await image.decode();
    const file = ImageCache.cloneImage(image).toDataURL('image/png');
    ImageCache.table('readwrite')
      .then((table) => settled(table.add({ url, file })))
      .catch((error: unknown) => Logger.log(error));
    return file;
  }

  private static async table(mode: IDBTransactionMode): Promise<IDBObjectStore> {
    ImageCache.opening ??= openDatabase('files', TABLE, { keyPath: 'id', autoIncrement: true }, 'url');
    return (await ImageCache.opening).transaction(TABLE, mode).objectStore(TABLE);
  }
}
