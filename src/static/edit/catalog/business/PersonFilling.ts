import { insertRegion } from './insertRegion';
import { isMobile } from './isMobile';
import { isSameName } from './isSameName';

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

/** A form, and what it was filled from last. */
interface Filled<K extends string> {
  readonly texts: Texts<K>;
  readonly given: Texts<K> | null;
  /** That is the form's own record, and as good as typed: a window may go elsewhere than its customer lives. */
  readonly isOwn: boolean;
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
 * same person. What the form's record says of them, and what was typed, stays; all else is as with who is chosen, also where
 * nothing is known.
 */
export class PersonFilling<K extends string> {
  private from: Omit<Filled<K>, 'texts'> = { given: null, isOwn: false };
  private last: { readonly shown: Texts<K>; readonly before: Filled<K> } | null = null;
  /** Whose region was put before the address last. */
  private inserted: Texts<K> | null = null;
  /** A question that the user has answered with yes. */
  private agreed = '';

  constructor(private readonly keys: PersonKeys<K>) {}

  /** @param isOwn the form is filled from its own record */
  begin(given: Texts<K>, isOwn: boolean): void {
    this.from = { given, isOwn };
    this.last = null;
  }

  /**
   * @param texts what the form says
   * @param next what is known of who is chosen
   */
  choose(texts: Texts<K>, next: Texts<K>): Choice<K> {
    const { from, last } = this;
    const isAgain = last && isSame(texts, last.shown) && isSame(from.given!, next);
    if (isAgain) return { texts, isTyped: !isSame(texts, next), notice: '' };
    const before = this.before(texts);
    const person = this.merge(before, next);
    this.from = { given: next, isOwn: false };
    this.last = { shown: person, before };
    return { texts: person, isTyped: !isSame(person, next), notice: this.noticeOf(before, person, next) };
  }

  /** As `choose`, from the form's own record: it is another one, or says something else by now. */
  renew(texts: Texts<K>, next: Texts<K>): Choice<K> {
    this.from = { ...this.from, isOwn: false };
    this.last = null;
    const choice = this.choose(texts, next);
    this.begin(next, true);
    return choice;
  }

  /** Nobody is chosen any more. @returns what the form says then: as before, unless the user has gone on with the choice */
  letGo(texts: Texts<K>): Texts<K> {
    const { texts: shown, ...from } = this.before(texts);
    this.from = from;
    this.last = null;
    return shown;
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

  /**
   * Another name may have been typed over that of a customer whose telephone or place still stands there.
   * @param stored whom the server has the record for: what it says of them is theirs, also when their name is typed again
   * @returns what asks whether that is meant; empty when there is nothing to ask, or the user has agreed
   */
  questionOf(texts: Texts<K>, stored: Partial<Texts<K>> = {}): string {
    const { address, community, name, tel } = this.keys;
    const { given } = this.from;
    const [former, next] = [given?.[name] ?? '', texts[name]];
    if (!former || !next || isSameName(former, next)) return '';
    const isTheirs = (key: K): boolean => next === stored[name] && texts[key] === stored[key];
    const isLeft = (key: K): boolean => texts[key] !== '' && texts[key] === given![key] && !isTheirs(key);
    const left = [isLeft(tel) && '手机', community && isLeft(community) && '小区', isLeft(address) && '工程地址'];
    const list = left
      .filter(Boolean)
      .join('、')
      .replace(/、([^、]+)$/, '和$1');
    const question = list && `“${next}”的${list}仍是“${former}”的，是否继续？`;
    return question === this.agreed ? '' : question;
  }

  agree(question: string): void {
    this.agreed = question;
  }

  /** The name as it was typed to find somebody; empty when it is that of who is chosen. */
  soughtName(texts: Texts<K>): string {
    const { name } = this.keys;
    return isTyped({ ...this.from, texts }, name) ? texts[name] : '';
  }

  /** A choice that the user has left as it was may have been a mistake. The next one knows nothing of it. */
  private before(texts: Texts<K>): Filled<K> {
    const { from, last } = this;
    return last && isSame(texts, last.shown) ? last.before : { texts, ...from };
  }

  private merge(before: Filled<K>, next: Texts<K>): Texts<K> {
    const { address, name, region, tel } = this.keys;
    const { isOwn, texts } = before;
    const isTheirs = this.isAbout(before, next);
    /** What stays of a field. */
    const kept = (key: K): string => (isTheirs && (isOwn || isTyped(before, key)) ? texts[key] : '');
    const place = kept(address);
    const isElsewhere = place !== '' && !place.includes(next[address]);
    const text = (key: K): string => {
      if (texts[key] === next[key]) return next[key];
      if (key === name) return next[key] || kept(key);
      if (key === tel) return isMobile(kept(key)) ? kept(key) : next[key] || kept(key);
      if (!place && next[address]) return next[key];
      return kept(key) || (isElsewhere && key !== region ? '' : next[key]);
    };
    return Object.fromEntries(keysOf(next).map((key) => [key, text(key)])) as Texts<K>;
  }

  /** Whether what the form says is about who is chosen. */
  private isAbout({ given, texts }: Filled<K>, next: Texts<K>): boolean {
    const { name, tel } = this.keys;
    if (!next[name] || (texts[tel] && texts[tel] === next[tel])) return true;
    const known = given?.[name] ?? '';
    if (texts[name] === known) return !known || known === next[name];
    // A name is typed to find somebody, also over another one, whose number stands there yet.
    const isOverAnother = texts[tel] !== '' && texts[tel] === given?.[tel];
    return !isOverAnother && next[name].includes(texts[name]);
  }

  private noticeOf(before: Filled<K>, person: Texts<K>, next: Texts<K>): string {
    const { address, community = address, name, tel } = this.keys;
    const isMissed = (key: K): boolean => isTyped(before, key) || (before.isOwn && key === address);
    const lost = [...new Set([name, tel, community, address])].filter(
      (key) => isMissed(key) && !person[key].includes(before.texts[key]),
    );
    if (lost.length) return `“${lost.map((key) => before.texts[key]).join(' ')}”已换成“${person[name]}”的资料`;
    // There may be two of the same name.
    return next[tel] && person[tel] !== next[tel]
      ? `手机号仍为 ${person[tel]}，“${person[name]}”的资料中是 ${next[tel]}`
      : '';
  }
}

const keysOf = <K extends string>(texts: Texts<K>): K[] => Object.keys(texts) as K[];
const isSame = <K extends string>(one: Texts<K>, other: Texts<K>): boolean =>
  keysOf(other).every((key) => one[key] === other[key]);
const isTyped = <K extends string>({ given, texts }: Filled<K>, key: K): boolean =>
  texts[key] !== '' && texts[key] !== (given?.[key] ?? '');
