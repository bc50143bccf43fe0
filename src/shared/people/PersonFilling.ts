import { insertRegion } from './insertRegion';
import { whoseNotes } from './whoseNotes';

/** Which texts of a form say who somebody is, and where a window for them goes. Its other ones are about that place, too. */
export interface PersonKeys<K extends string> {
  readonly name: K;
  readonly tel: K;
  /** Names of province, city and district, parted by blanks. */
  readonly region: K;
  readonly community?: K;
  readonly address: K;
}

type Texts<K extends string> = Readonly<Record<K, string>>;

/** What a form says, and whom it was filled in for. */
interface Filled<K extends string> {
  readonly texts: Texts<K>;
  readonly given: Texts<K> | null;
  /** That is the form's own record, and as good as typed: a window may go elsewhere than its customer lives. */
  readonly isOwn: boolean;
}

/**
 * Fills a form from whoever is chosen in it: a customer, or the one of a plan. Telephone and place stay where they were typed
 * for the same person; somebody else brings all of theirs.
 */
export class PersonFilling<K extends string> {
  private from: Omit<Filled<K>, 'texts'> = { given: null, isOwn: false };
  private last: { readonly shown: Texts<K>; readonly before: Filled<K> } | null = null;
  /** Whose region was put before the address last. */
  private inserted: Texts<K> | null = null;

  constructor(private readonly keys: PersonKeys<K>) {}

  /** @param isOwn the form is filled from its own record */
  begin(given: Texts<K>, isOwn: boolean): void {
    this.from = { given, isOwn };
    this.last = null;
  }

  /**
   * @param form what it says
   * @param next what is known of who is chosen
   * @returns what it says then
   */
  choose(form: Texts<K>, next: Texts<K>): Texts<K> {
    const { address, name, region, tel } = this.keys;
    const texts = this.letGo(form);
    if (!next[name]) return texts;
    const { given, isOwn } = this.from;
    const isTheirs = !given?.[name] || given[name] === next[name];
    const stays = (key: K): boolean => isTheirs && texts[key] !== '' && (isOwn || texts[key] !== given?.[key]);
    const place = stays(address) ? { ...texts, [region]: texts[region] || next[region] } : next;
    const shown = { ...place, [name]: next[name], [tel]: stays(tel) ? texts[tel] : next[tel] };
    this.last = { shown, before: { texts, given, isOwn } };
    this.from = { given: next, isOwn: false };
    return shown;
  }

  /** The last choice was a mistake. @returns what the form says then: as before, unless the user has gone on with the choice */
  letGo(texts: Texts<K>): Texts<K> {
    const { last } = this;
    this.last = null;
    if (!last || keysOf(texts).some((key) => texts[key] !== last.shown[key])) return texts;
    const { texts: before, ...from } = last.before;
    this.from = from;
    return before;
  }

  /** @returns the address with region and community before it, in place of those that were put there before */
  insertRegion(texts: Texts<K>, mark = ' '): string {
    const { address, community, region } = this.keys;
    const namesOf = (from: Texts<K> | null): string[] =>
      from ? [...from[region].split(' '), community ? from[community] : ''] : [];
    const former = [this.inserted, this.from.given].map(namesOf);
    this.inserted = texts;
    return insertRegion(texts[address], namesOf(texts), mark, ...former);
  }

  /** What stands below telephone and address. */
  notes(texts: Texts<K>): ReturnType<typeof whoseNotes> {
    const { address, name, tel } = this.keys;
    const { given } = this.from;
    const buyerOf = (from: Texts<K>) => ({ name: from[name], tel: from[tel], address: from[address] });
    return whoseNotes(given && buyerOf(given), buyerOf(texts));
  }

  /** The name as it was typed to find somebody; empty when it is that of who is chosen. */
  soughtName(texts: Texts<K>): string {
    const { name } = this.keys;
    return texts[name] === this.from.given?.[name] ? '' : texts[name];
  }
}

const keysOf = <K extends string>(texts: Texts<K>): K[] => Object.keys(texts) as K[];
