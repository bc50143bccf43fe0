import { insertRegion } from './insertRegion';
import { whoseNotes } from './whoseNotes';

/** The texts of a form about a person and the place that a window goes to. Its other ones are about that place, too. */
export interface PersonKeys<K extends string> {
  readonly name: K;
  readonly tel: K;
  /** Names of province, city and district, parted by blanks. */
  readonly region: K;
  readonly community?: K;
  readonly address: K;
}

type Texts<K extends string> = Readonly<Record<K, string>>;

/** What a form says, and the person that it was filled in for. */
interface Filled<K extends string> {
  readonly texts: Texts<K>;
  readonly given: Texts<K> | null;
  /** Whether `given` is the form's own record. It counts as typed: a window may go elsewhere than to its customer. */
  readonly isOwn: boolean;
}

/**
 * Fills a form with the data of the person that is chosen in it. For the same person, a typed telephone and place stay;
 * another person brings their own.
 */
export class PersonFilling<K extends string> {
  private from: Omit<Filled<K>, 'texts'> = { given: null, isOwn: false };
  private last: { readonly shown: Texts<K>; readonly before: Filled<K> } | null = null;
  /** The texts whose region was put before the address last. */
  private inserted: Texts<K> | null = null;

  constructor(private readonly keys: PersonKeys<K>) {}

  /** @param isOwn whether `given` is the form's own record */
  begin(given: Texts<K>, isOwn: boolean): void {
    this.from = { given, isOwn };
    this.last = null;
  }

  /**
   * Chooses a person.
   * @param form what it says now
   * @param next what is known of the person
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

  /** Takes back the last choice, unless the user has gone on with it. @returns what the form says then */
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

  /** The notes below telephone and address. */
  notes(texts: Texts<K>): ReturnType<typeof whoseNotes> {
    const { address, name, tel } = this.keys;
    const { given } = this.from;
    const buyerOf = (from: Texts<K>) => ({ name: from[name], tel: from[tel], address: from[address] });
    return whoseNotes(given && buyerOf(given), buyerOf(texts));
  }

  /** The name that was typed to find a person; empty when it is that of the chosen one. */
  soughtName(texts: Texts<K>): string {
    const { name } = this.keys;
    return texts[name] === this.from.given?.[name] ? '' : texts[name];
  }
}

const keysOf = <K extends string>(texts: Texts<K>): K[] => Object.keys(texts) as K[];
