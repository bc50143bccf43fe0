import { Refusal } from './Refusal';

/** What clients write for "no value". */
const NOTHING = new Set(['', 'null', 'undefined']);

/** Of a text, in characters. */
export const LONGEST = 4000;

/** Replaces half an emoji, where a client has cut a text: it would end the process inside the database's library. */
const wellFormed = (value: unknown): string => String(value).replace(/\p{Surrogate}/gu, '\ufffd');

const utf8 = new TextDecoder('utf-8', { fatal: true });

/**
 * The fields of one call. Clients send the same field as text, number or list, depending on the form of their body;
 * each reader here takes all of them and refuses what it can't read.
 */
export class Fields {
  constructor(private readonly values: ReadonlyMap<string, unknown>) {}

  /** @param name a list may also stand under `name[]` */
  has(name: string): boolean {
    return this.values.has(name) || this.values.has(`${name}[]`);
  }

  /** @param longest in characters */
  text(name: string, longest = LONGEST): string {
    const value = this.values.get(name) ?? '';
    if (typeof value === 'object') throw new Refusal(`${name}：格式错误`);
    const text = wellFormed(value);
    if (text.length > longest) throw new Refusal(`${name}：内容过长`);
    return text;
  }

  /** Text in which "null" and its like count as empty. */
  id(name: string): string {
    const text = this.text(name).trim();
    return NOTHING.has(text) ? '' : text;
  }

  number(name: string): number | undefined {
    const text = this.id(name);
    if (text === '') return undefined;
    const number = Number(text);
    if (!Number.isFinite(number)) throw new Refusal(`${name}：不是数字`);
    return number;
  }

  /** Id of a record: "0" stands for none, too. States and flags have a 0 of their own. */
  record(name: string): string {
    const id = this.id(name);
    return id === '0' ? '' : id;
  }

  /** Comes as a JSON list, as its text, joined by ",", as a repeated field or as `name[]`. */
  list(name: string): string[] {
    return this.places(name).filter(Boolean);
  }

  /** A list whose places have a meaning: empty texts stay in it. */
  places(name: string): string[] {
    let value: unknown = this.values.get(name) ?? this.values.get(`${name}[]`) ?? '';
    if (typeof value === 'string' && value.startsWith('[')) value = parse(name, value);
    const items: unknown[] = Array.isArray(value) ? value : this.text(name, Infinity).split(',');
    return items.map((item) => {
      if (typeof item === 'object' && item !== null) throw new Refusal(`${name}：格式错误`);
      const text = wellFormed(item).trim();
      return NOTHING.has(text) ? '' : text;
    });
  }

  /** The uploaded files, in their order. */
  async files(): Promise<Buffer[]> {
    const files = [...this.values.values()].flat().filter((value) => value instanceof Blob);
    return Promise.all(files.map(async (file) => Buffer.from(await file.arrayBuffer())));
  }

  /** The bytes of a Base64 field, undefined without a value. */
  bytes(name: string): Buffer | undefined {
    const text = this.text(name, Infinity);
    if (NOTHING.has(text)) return undefined;
    // A "+" that was not escaped in a form arrives as a blank.
    if (/[^A-Za-z0-9+/= \r\n]/.test(text)) throw new Refusal(`${name}：格式错误`);
    return Buffer.from(text.replaceAll(' ', '+'), 'base64');
  }

  /**
   * The text inside a Base64 field, undefined without a value.
   * @param longest in characters
   */
  decoded(name: string, longest = Infinity): string | undefined {
    const bytes = this.bytes(name);
    let text: string | undefined;
    try {
      text = bytes && utf8.decode(bytes);
    } catch {
      throw new Refusal(`${name}：格式错误`);
    }
    if (text && text.length > longest) throw new Refusal(`${name}：内容过长`);
    return text;
  }

  entries(): IterableIterator<[string, unknown]> {
    return this.values.entries();
  }
}

function parse(name: string, text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(`${name}：格式错误`);
  }
}
