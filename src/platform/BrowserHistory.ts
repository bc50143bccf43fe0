import type { OpenPage, PageHistory, PageStack } from './PageStack';

/** A step that only a frame in the page has taken is not announced, in ms. */
const PATIENCE = 300;
/** One of the page is, also by a busy browser, unless there is nowhere to go. */
const LONG_PATIENCE = 3000;

interface State {
  readonly pages?: readonly OpenPage[];
  /** Only a step for the back key, below the entry of the first page. */
  readonly isFloor?: boolean;
}

const readState = (): State => (window.history.state as State | null) ?? {};
const read = (): readonly OpenPage[] => readState().pages ?? [];

/** Options stay out of the address: they may hold a session key, and addresses are shared. */
const addressOf = (pages: readonly OpenPage[]): string => `#/${pages.at(-1)!.route}`;

const toState = (pages: readonly OpenPage[]): State => ({
  pages: pages.map(({ id, route, options }) => ({ id, route, options: { ...options } })),
});

/** One entry for each open page: the browser's back key closes the top one, and a reload brings all back. */
export class BrowserHistory implements PageHistory {
  private last = Promise.resolve();
  private arrive: (() => void) | null = null;
  private hasFloor = false;

  /** @param isOwn whether a web page is on one of our servers: an address may have the app show no other one */
  constructor(private readonly isOwn: (address: string) => boolean) {}

  /** Opens what the history or the address names, else the given page. */
  start(stack: PageStack, entry: string): void {
    window.addEventListener('popstate', () => {
      if (this.arrive) return this.arrive();
      if (readState().isFloor) return this.reachFloor(stack);
      const pages = read();
      if (!pages.length) return void this.follow(stack, entry);
      const steps = stack.opened.length - pages.length;
      const isSame = steps === 0 && pages.at(-1)!.id === stack.top!.id;
      if (steps >= 0 && !isSame && stack.isGuarded) {
        // Brings the history back to the page that is still open; at the same depth, by a new entry.
        if (steps) this.queue(() => this.go(steps, LONG_PATIENCE));
        else this.push(stack.opened);
        return void stack.leave();
      }
      if (isSame)
        window.history.back(); // an entry that a frame of a closed page has left behind
      else stack.restore(pages);
    });
    if (read().length) stack.restore(read());
    else this.openAddress(stack, entry);
  }

  push(pages: readonly OpenPage[]): void {
    const state = toState(pages);
    this.queue(() => window.history.pushState(state, '', addressOf(pages)));
  }

  replace(pages: readonly OpenPage[]): void {
    const state = toState(pages);
    this.queue(() => window.history.replaceState(state, '', addressOf(pages)));
  }

  back(steps: number, pages: readonly OpenPage[]): void {
    const state = toState(pages);
    this.queue(async () => {
      await this.go(-steps);
      window.history.replaceState(state, '', addressOf(pages));
    });
  }

  hold(pages: readonly OpenPage[]): void {
    const state = toState(pages);
    this.queue(() => {
      if (this.hasFloor) return;
      this.hasFloor = true;
      window.history.replaceState({ ...state, isFloor: true }, '');
      window.history.pushState(state, '');
    });
  }

  private reachFloor(stack: PageStack): void {
    if (stack.isGuarded) {
      this.queue(() => this.go(1, LONG_PATIENCE));
      return void stack.leave();
    }
    // Leaves the app, which stays and goes on from here where there is nothing to go back to.
    this.hasFloor = false;
    window.history.replaceState(toState(stack.opened), '', addressOf(stack.opened));
    window.history.back();
  }

  private async go(steps: number, patience = PATIENCE): Promise<void> {
    await new Promise<void>((resolve) => {
      this.arrive = resolve;
      setTimeout(resolve, patience);
      window.history.go(steps);
    });
    this.arrive = null;
  }

  /** Follows an address that came while pages are open. The user may go back to what it would close. */
  private async follow(stack: PageStack, entry: string): Promise<void> {
    if (stack.isGuarded) {
      this.queue(() => this.go(-1, LONG_PATIENCE));
      if (!(await stack.leave(true))) return;
      this.queue(() => this.go(1, LONG_PATIENCE));
      await this.last;
    }
    this.openAddress(stack, entry);
  }

  /** Opens the page that the address names, or the entry page. */
  private openAddress(stack: PageStack, entry: string): void {
    const [route = '', query] = window.location.hash.replace(/^#\/?/, '').split('?');
    const options = new URLSearchParams(query);
    const isForeign = options.getAll('url').some((url) => !this.isOwn(url));
    if (route.startsWith('pages/') && !isForeign) stack.relaunch(route, Object.fromEntries(options));
    else stack.relaunch(entry);
  }

  /** Going back takes time, and what follows has to wait for it. */
  private queue(step: () => void | Promise<void>): void {
    this.last = this.last.then(step);
  }
}
