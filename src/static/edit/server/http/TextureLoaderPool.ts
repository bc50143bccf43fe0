import { Logger } from '@edit/framework/messages/Logger';

/** A picture as the canvas draws it. */
export type Texture = object;

/** Loads the pictures of the catalog, each once a day. */
export class TextureLoaderPool {
  /** Set together with the canvas. Without a screen there are no pictures, and none are asked for. */
  static loader: ((url: string) => Promise<Texture>) | null = null;
  private static shared: TextureLoaderPool | null = null;

  private readonly textures = new Map<string, Texture>();
  private readonly loading = new Map<string, Promise<Texture | 0>>();

  static get instance(): TextureLoaderPool {
    return (TextureLoaderPool.shared ??= new TextureLoaderPool());
  }

  /** Resolves when the pictures that are on their way now have come. */
  get settled(): Promise<unknown> {
    return Promise.all(this.loading.values());
  }

  /** The texture, or 0 when there is none; it may be asked for again. */
  async load(url: string): Promise<Texture | 0> {
    const { loader } = TextureLoaderPool;
    if (!url || !loader) return 0;
    const dated = `${url}?v=${new Date().getDate()}`;
    const known = this.textures.get(dated) ?? this.loading.get(dated);
    if (known) return known;
    const answer = loader(dated).then(
      (texture) => {
        this.textures.set(dated, texture);
        return texture;
      },
      (error: unknown) => {
        Logger.log(error);
        return 0 as const;
      },
    );
    this.loading.set(dated, answer);
    try {
      return await answer;
    } finally {
      this.loading.delete(dated);
    }
  }

  /** @param url with the day that `load` adds: "…?v=9" */
  getTexture(url: string): Texture | undefined {
    return this.textures.get(url);
  }
}
