import { shallowReactive, shallowRef } from 'vue';

export type PageOptions = Readonly<Record<string, string>>;

/** A page that was opened and not yet closed, with what it was started with. */
export interface OpenPage {
  readonly id: number;
  /** "pages/home/home" */
  readonly route: string;
  /** Reactive. The page above may set them anew before it closes. */
  options: PageOptions;
}

/** Keeps the pages somewhere over a restart, and brings the back key. */
export interface PageHistory {
  push(pages: readonly OpenPage[]): void;
  replace(pages: readonly OpenPage[]): void;
  /** Goes back by some pages, and notes those that are open then: the last one may be a new one. */
  back(steps: number, pages: readonly OpenPage[]): void;
  /** Gives the back key something to close over the first page, before it leaves the app. */
  hold(pages: readonly OpenPage[]): void;
}

/**
 * Is asked before the user goes back; true lets them.
 * @param isAway an address leads elsewhere, from all pages
 */
export type BackGuard = (isAway: boolean) => boolean | Promise<boolean>;

const trim = (route: string): string => route.replace(/^\//, '');

/** The app's pages lie on each other. Only the top one is seen; those below keep their state. */
export class PageStack {
  private readonly pages = shallowRef<readonly OpenPage[]>([]);
  private nextID = Date.now(); // differs from all ids that an earlier start has left in the history
  private readonly guards = new WeakMap<OpenPage, readonly BackGuard[]>();
  private isLeaving = false;

  /** @param entry follows the last page */
  constructor(
    private readonly history: PageHistory | null = null,
    private readonly entry = '',
  ) {}

  get opened(): readonly OpenPage[] {
    return this.pages.value;
  }

  get top(): OpenPage | null {
    return this.opened.at(-1) ?? null;
  }

  /** On top of the others. */
  open(route: string, options: PageOptions = {}): void {
    this.pages.value = [...this.opened, this.create(route, options)];
    this.history?.push(this.opened);
  }

  /** In place of the top page. */
  replace(route: string, options: PageOptions = {}): void {
    this.pages.value = [...this.opened.slice(0, -1), this.create(route, options)];
    this.history?.replace(this.opened);
  }

  /** Closes all others. */
  relaunch(route: string, options: PageOptions = {}): void {
    const steps = this.opened.length - 1;
    this.pages.value = [this.create(route, options)];
    if (steps > 0) this.history?.back(steps, this.opened);
    else this.history?.replace(this.opened);
  }

  /** The first page stays, unless an address has led to it: then the entry page follows. */
  back(steps = 1): void {
    const count = Math.min(steps, this.opened.length - 1);
    if (count <= 0) {
      if (this.entry && this.top?.route !== this.entry) this.relaunch(this.entry);
      return;
    }
    this.pages.value = this.opened.slice(0, -count);
    this.history?.back(count, this.opened);
  }

  /** Guards what lies over a page or would be lost with it; the last one is asked first. @returns takes it off again */
  guard(page: OpenPage, ask: BackGuard): () => void {
    this.guards.set(page, [...this.guardsOf(page), ask]);
    if (this.opened.length === 1) this.history?.hold(this.opened);
    return () =>
      void this.guards.set(
        page,
        this.guardsOf(page).filter((other) => other !== ask),
      );
  }

  private guardsOf(page: OpenPage | null): readonly BackGuard[] {
    return (page && this.guards.get(page)) ?? [];
  }

  get isGuarded(): boolean {
    return this.guardsOf(this.top).length > 0;
  }

  /**
   * Asks the page's guards, and goes back when all of them agree; `back` asks none.
   * @param isAway an address leads elsewhere, which closes the pages
   * @returns whether all have agreed
   */
  async leave(isAway = false): Promise<boolean> {
    const { top } = this;
    if (!top || this.isLeaving) return false;
    this.isLeaving = true;
    try {
      for (const ask of [...this.guardsOf(top)].reverse()) if (!(await ask(isAway))) return false;
    } finally {
      this.isLeaving = false;
    }
    if (!isAway) this.close(top);
    return true;
  }

  /** Closes a page, unless the user has left it already: what they see now stays. */
  close(page: OpenPage): void {
    if (this.top === page) this.back();
  }

  /** Start options for a page that is open, often the one below. They replace its earlier ones. */
  setOptions(page: OpenPage, options: PageOptions): void {
    page.options = options;
    this.history?.replace(this.opened);
  }

  /** What the history holds; pages that are still open stay the same. */
  restore(pages: readonly OpenPage[]): void {
    this.pages.value = pages.map(
      (page) => this.opened.find(({ id }) => id === page.id) ?? shallowReactive({ ...page }),
    );
  }

  private create(route: string, options: PageOptions): OpenPage {
    return shallowReactive({ id: this.nextID++, route: trim(route), options });
  }
}
