import { insertRegion } from './insertRegion';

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

/** A form, and the record that it was filled from last: all else was typed. */
interface Filled<K extends string> {
  readonly texts: Texts<K>;
  readonly given: Texts<K> | null;
}

interface Choice<K extends string> {
  /** What the form says now. */
  readonly texts: Texts<K>;
  /** Some of that was typed. */
  readonly isTyped: boolean;
  /** What the user has typed, and has no place in it any more; empty when there is nothing like that. */
  readonly notice: string;
}

/**
 * Fills a form from whoever is chosen in it: a customer, or the one of a plan. Name, telephone and place always belong to the
 * same person. What was typed for them stays; all else is theirs, also where nothing is known.
 */
export class PersonFilling<K extends string> {
  private given: Texts<K> | null = null;
  private last: { readonly shown: Texts<K>; readonly before: Filled<K> } | null = null;

  /** Whose region was put before the address last. */
  private inserted: Texts<K> | null = null;

  constructor(private readonly keys: PersonKeys<K>) {}

  /** The form is filled from its own record. */
  begin(given: Texts<K> | null): void {
    this.given = given;
    this.last = null;
  }

  /**
   * @param texts what the form says
   * @param next what is known of who is chosen
   * @param keepsTel a number that was typed for somebody of that name is newer than theirs
   */
  choose(texts: Texts<K>, next: Texts<K>, keepsTel = false): Choice<K> {
    const { given, last } = this;
    const isAgain = last && isSame(texts, last.shown) && isSame(given!, next);
    if (isAgain) return { texts, isTyped: !isSame(texts, next), notice: '' };
    const before = this.before(texts);
    const person = this.merge(before, next, keepsTel);
    this.given = next;
    this.last = { shown: person, before };
    return { texts: person, isTyped: !isSame(person, next), notice: this.noticeOf(before, person) };
  }

  /** Nobody is chosen any more. @returns what the form says then: as before, unless the user has gone on with the choice */
  letGo(texts: Texts<K>): Texts<K> {
    const before = this.before(texts);
    this.begin(before.given);
    return before.texts;
  }

  /** @returns the address with region and community before it, in place of those that were put there before */
  insertRegion(texts: Texts<K>, mark = ' '): string {
    const { address, community, region } = this.keys;
    const namesOf = (from: Texts<K> | null): string[] =>
      from ? [...from[region].split(' '), community ? from[community] : ''] : [];
    const former = [this.inserted, this.given].map(namesOf);
    this.inserted = texts;
    return insertRegion(texts[address], namesOf(texts), mark, ...former);
  }

  /** A choice that the user has left as it was may have been a mistake. The next one knows nothing of it. */
  private before(texts: Texts<K>): Filled<K> {
    const { given, last } = this;
    return last && isSame(texts, last.shown) ? last.before : { texts, given };
  }

  private merge(before: Filled<K>, next: Texts<K>, keepsTel: boolean): Texts<K> {
    const { address, name, region, tel } = this.keys;
    const { texts } = before;
    const isTheirs = this.isAbout(before, next);
    const typed = (key: K): string => (isTheirs && isTyped(before, key) ? texts[key] : '');
    const isPlaceTyped = !['', next[address]].includes(typed(address));
    const text = (key: K): string => {
      if (texts[key] === next[key]) return next[key];
      if (key === name) return next[key] || typed(key);
      if (key === tel) return (keepsTel && texts[name] === next[name] && typed(key)) || next[key] || typed(key);
      if (isPlaceTyped) return typed(key) || (key === region ? next[key] : ''); // it may be another house of theirs
      return next[address] ? next[key] : typed(key) || next[key];
    };
    return Object.fromEntries(keysOf(next).map((key) => [key, text(key)])) as Texts<K>;
  }

  /** Whether what was typed is about who is chosen. */
  private isAbout({ given, texts }: Filled<K>, next: Texts<K>): boolean {
    const { name, tel } = this.keys;
    if (!next[name] || (texts[tel] && texts[tel] === next[tel])) return true;
    const known = given?.[name] ?? '';
    if (texts[name] === known) return !known || known === next[name];
    // A name is typed to find somebody, also over another one, whose number stands there yet.
    const isOverAnother = texts[tel] !== '' && texts[tel] === given?.[tel];
    return !isOverAnother && next[name].includes(texts[name]);
  }

  private noticeOf(before: Filled<K>, person: Texts<K>): string {
    const { name, region } = this.keys;
    const lost = keysOf(person).filter(
      (key) => key !== region && isTyped(before, key) && !person[key].includes(before.texts[key]),
    );
    if (!lost.length) return '';
    return `“${lost.map((key) => before.texts[key]).join(' ')}”已换成“${person[name]}”的资料`;
  }
}

const keysOf = <K extends string>(texts: Texts<K>): K[] => Object.keys(texts) as K[];
const isSame = <K extends string>(one: Texts<K>, other: Texts<K>): boolean =>
  keysOf(other).every((key) => one[key] === other[key]);
const isTyped = <K extends string>({ given, texts }: Filled<K>, key: K): boolean =>
  texts[key] !== '' && texts[key] !== (given?.[key] ?? '');
