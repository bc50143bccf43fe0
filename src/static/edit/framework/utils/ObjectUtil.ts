import { ClassUtil } from '../core/ClassUtil';
import { KXObject } from '../core/KXObject';
import { NoInstance } from '../core/NoInstance';
import { TypeUtil } from '../core/TypeUtil';
import { cloneJson } from '../records/cloneJson';
import { convert } from '../records/VO';
import { DateTextUtil } from './DateTextUtil';
import { JSONUtil } from './JSONUtil';

// A target kind is built with whatever it takes.
type Target = new (...args: any[]) => any;
type Fields = Record<string, unknown>;
type Converter = (value: never, target: Target, ...defaults: never[]) => unknown;

/** Names under which a value would change an object's class instead of a field. */
const RESERVED = new Set(['__proto__', 'constructor', 'prototype']);

/** Kinds of which any converts to any other. */
const CONVERTABLE = new Set(['null', 'Date', 'Number', 'Array', 'String', 'Object', 'Boolean']);

/** Helpers for plain objects as they are read from JSON. */
export class ObjectUtil extends NoInstance {
  static clear(object: Fields): void {
    for (const key of Object.keys(object)) delete object[key];
  }

  static empty(object: object): boolean {
    return Object.keys(object).length === 0;
  }

  static Length(object: object): number {
    return Object.keys(object).length;
  }

  /** A deep copy through JSON; nothing for a missing value, 0, false or "". */
  static clone<T>(value: T): T | undefined {
    return value ? cloneJson(value) : undefined;
  }

  /** Deep equality of values of the same kind. */
  static compare(a: unknown, b: unknown): boolean {
    if (ClassUtil.getClassName(a) !== ClassUtil.getClassName(b)) return false;
    if (typeof a !== 'object' || a === null || typeof b !== 'object' || b === null)
      return a === b || (a == null && b == null);
    if (a instanceof Date) return a.getTime() === (b as Date).getTime();
    const keys = Object.keys(a);
    return (
      keys.length === Object.keys(b).length &&
      keys.every((key) => ObjectUtil.compare((a as Fields)[key], (b as Fields)[key]))
    );
  }

  /** The value as another kind; what can't be converted is answered unchanged. */
  static convert(value: unknown, target: Target = String, ...defaults: unknown[]): unknown {
    const from = ClassUtil.getClassName(value);
    const to = target.name;
    if (from === to) return value;
    const convertible =
      from === 'String' ||
      from === 'Object' ||
      to === 'Number' ||
      to === 'Boolean' ||
      (CONVERTABLE.has(from) && CONVERTABLE.has(to));
    if (!convertible) return value;
    const converter = retrieveConvertFunction(from, to);
    if (converter) return converter(value as never, target, ...(defaults as never[]));
    if (TypeUtil.isType(value, target)) return ObjectUtil.clone(value);
    const result = new target();
    ObjectUtil.internalMapping(value as Fields, result);
    return result;
  }

  static convertEmpty2Empty(_value: unknown, _target?: Target, def?: unknown): unknown {
    return def;
  }

  static convertComman2Boolean(value: unknown, _target?: Target, def = false): boolean {
    return convert.flag(value, def) as boolean;
  }

  static convertComman2Number(value: unknown, _target?: Target, def = NaN): number {
    return convert.number(value, def) as number;
  }

  static convertComman2int(value: unknown, target?: Target, def = 0): number {
    return ObjectUtil.convertComman2Number(value, target, def);
  }

  /** Also reads colours: "#FF8000" is 16744448. */
  static convertComman2uint(value: unknown, target?: Target, def = 0): number {
    const text = String(value ?? '');
    if (!text) return def;
    return text.startsWith('#') ? parseInt(text.slice(1), 16) : ObjectUtil.convertComman2int(value, target, def);
  }

  static convertComman2String(value: unknown, _target?: Target, def = '', dropUndefined = true): string {
    const text = value == null ? '' : String(value);
    return !text || (dropUndefined && text === 'undefined') ? def : text;
  }

  /** JSON text as a new object of the kind; nothing for any other text. */
  static convertString2Comman(text: string, target: Target): unknown {
    const trimmed = text.trim();
    if (!JSONUtil.validate(trimmed)) return undefined;
    let parsed: Fields;
    try {
      parsed = JSON.parse(trimmed) as Fields;
    } catch {
      return undefined; // texts from outside needn't be JSON
    }
    const result = new target();
    ObjectUtil.internalMapping(parsed, result);
    return result;
  }

  static convertuint2String(value: number, _target?: Target, radix = 16, prefix = '0x'): string {
    return (radix !== 16 ? '' : prefix === '#' ? '#' : '0x') + value.toString(radix);
  }

  static convertDate2String(date: Date | null | undefined, _target?: Target, format?: string, padded = true): string {
    return DateTextUtil.format(date, format, padded);
  }

  static convertString2Date(text: string, _target?: Target, format?: string): Date | undefined {
    return DateTextUtil.parse(text, format);
  }

  static mapping(source: object | null | undefined, target: object | null | undefined): void {
    if (source && target) ObjectUtil.internalMapping(source as Fields, target as Fields);
  }

  /** Copies fields: lists anew, library objects into one of their own class, everything else shared. */
  static internalMapping(source: Fields, target: Fields): void {
    for (const key of Object.keys(source)) {
      if (RESERVED.has(key)) continue;
      const value = source[key];
      target[key] = value instanceof KXObject ? copyInto(value, target[key]) : mapped(value);
    }
  }

  static except<T>(list: readonly T[], ...items: T[]): T[] {
    return list.filter((item) => !items.includes(item));
  }

  /** Adds to a slot that holds one value as itself and two or more as a list. */
  static push(object: Fields, key: string, value: unknown, unique = true, allowNothing = false): void {
    if (value == null && !allowNothing) return;
    const held = object[key];
    if (!held) object[key] = value;
    else if (Array.isArray(held)) {
      if (!unique || !held.includes(value)) held.push(value);
    } else if (!unique || held !== value) object[key] = [held, value];
  }

  static remove(object: Fields, key: string): unknown {
    const old = object[key];
    delete object[key];
    return old;
  }

  /** Sets the value when there is one, else the default when there is one. */
  static value(object: Fields, key: string, value: unknown, def?: unknown): void {
    const chosen = value ?? def;
    if (chosen != null) object[key] = chosen;
  }
}

function retrieveConvertFunction(from: string, to: string): Converter | undefined {
  if (from === 'Date' && to === 'String') return ObjectUtil.convertDate2String;
  if (from === 'String' && to === 'Date') return ObjectUtil.convertString2Date;
  if (to === 'Boolean') return ObjectUtil.convertComman2Boolean;
  if (to === 'Number') return ObjectUtil.convertComman2Number;
  if (to === 'String') return ObjectUtil.convertComman2String;
  if (from === 'null') return ObjectUtil.convertEmpty2Empty;
  if (from === 'String') return ObjectUtil.convertString2Comman;
  return undefined;
}

const mapped = (value: unknown): unknown =>
  Array.isArray(value) ? value.map((item) => (item instanceof KXObject ? copyInto(item) : mapped(item))) : value;

/** A class that isn't registered can't be built anew, so its objects are shared. */
function copyInto(value: KXObject, existing?: unknown): unknown {
  const type = ClassUtil.getClass(value) as Target | undefined;
  if (!type) return value;
  const target = existing ?? new type();
  ObjectUtil.internalMapping(value as unknown as Fields, target as Fields);
  return target;
}
