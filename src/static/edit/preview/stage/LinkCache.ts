export interface ModelLink {
  /** Folder of the model, with its closing slash. */
  path: string;
  name: string;
  /** The whole address, with a number that is new on every page: no cache on the way answers with an old model. */
  link: string;
  isZip: boolean;
}

/** What the page knows about the models it has shown. */
export class LinkCache {
  private static instance: LinkCache | undefined;
  private readonly links = new Map<string, ModelLink>();

  static getInstance(): LinkCache {
    return (LinkCache.instance ??= new LinkCache());
  }

  getUrl(key: string): ModelLink | undefined {
    return this.links.get(key);
  }

  setUrl(key: string, entry: ModelLink): void {
    this.links.set(key, entry);
  }
}
