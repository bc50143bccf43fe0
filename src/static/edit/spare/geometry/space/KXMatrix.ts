/*
 * Stores a matrix as one flat list with its number of rows and columns, and accepts many forms of
 * input. The constructor unwraps nested lists, parse picks the form, and the data ends up in
 * resolveMatrix or identity, which replace the elements. These two and setValue mark the cached
 * sum as stale, and algebraSum works it out again on the next read. The arithmetic itself is left
 * to KXMatrixUtil.
 */
import { KXObject } from '@edit/framework/core/KXObject';
import {
  ArgumentInvalidError,
  ArgumentMatrixNumUnmatchError,
  ArgumentMatrixUnequalRowColumnError,
  IndexOutOfRangeError,
} from '@edit/framework/errors/errors';
import { KXMatrixUtil } from './KXMatrixUtil';

/** A matrix of any size, its elements row by row. */
export class KXMatrix extends KXObject {
  private rows = 0;
  private columns = 0;
  private elements: number[] = [];
  private sum = 0;
  algebraSumDirty = true;

  constructor(...args: unknown[]) {
    super();
    let list = args;
    // A lone list is spread into arguments, however deeply it is wrapped: ([[1, 2, 3, 4]]) reads
    // like (1, 2, 3, 4), and ([3]) like the order 3.
    while (list.length === 1 && Array.isArray(list[0])) list = list[0] as unknown[];
    this.parse(...list);
  }

  /** Nothing, an order, a list of elements or rows, (rows, columns), (rows, columns, elements), or the elements. */
  parse(...args: unknown[]): void {
    if (args.length === 0) this.resolveRC(2, 2);
    else if (args.length === 1) this.resolveOne(args[0]);
    else if (args.every(Array.isArray)) this.resolveArr(args);
    else if (args.length === 2) this.resolveRC(args[0] as number, args[1] as number);
    else if (args.length === 3 && Array.isArray(args[2]))
      this.resolveMatrix(args[0] as number, args[1] as number, args[2]);
    else this.resolveArr(args);
  }

  resolveOne(value: unknown): void {
    if (Array.isArray(value)) this.resolveArr(value);
    else if (typeof value === 'number') this.resolveRC(Math.max(2, value), Math.max(2, value));
    else throw new ArgumentInvalidError();
  }

  resolveRC(rows: number, columns: number): void {
    this.rows = rows;
    this.columns = columns;
    this.identity();
  }

  /** Rows that are too short are filled up from the identity. */
  resolveArr(list: readonly unknown[]): void {
    if (list.length && list.every(Array.isArray)) {
      const rows = list as unknown[][];
      // The longest row sets the width: [1, 2, 3] and [4] become 1 2 3 and 4 1 0.
      const columns = Math.max(...rows.map((row) => row.length));
      this.resolveMatrix(
        rows.length,
        columns,
        rows.flatMap((row) => Array.from({ length: columns }, (_, c) => row[c])),
      );
      return;
    }
    // A flat list has to fill a square: 9 elements give order 3, while 6 throw.
    const order = Math.sqrt(list.length);
    if (!Number.isInteger(order)) throw new ArgumentMatrixUnequalRowColumnError();
    this.resolveMatrix(order, order, list);
  }

  resolveMatrix(rows: number, columns: number, list: readonly unknown[]): void {
    // Checked before any field is written, so a list of the wrong length leaves the matrix
    // unchanged.
    if (list.length !== rows * columns) throw new ArgumentMatrixNumUnmatchError();
    this.rows = rows;
    this.columns = columns;
    this.elements = list.map((value, i) => {
      const onDiagonal = Math.floor(i / columns) === i % columns;
      // Undefined and whatever doesn't convert to a number take the identity's value at that
      // place; null converts to 0.
      return value === undefined || Number.isNaN(Number(value)) ? Number(onDiagonal) : Number(value);
    });
    this.algebraSumDirty = true;
  }

  /** A matrix that isn't square becomes all ones. */
  identity(): void {
    const square = this.rows === this.columns;
    this.elements = Array.from({ length: this.rows * this.columns }, (_, i) =>
      Number(!square || i % (this.columns + 1) === 0),
    );
    this.algebraSumDirty = true;
  }

  get numRow(): number {
    return this.rows;
  }

  get numColumn(): number {
    return this.columns;
  }

  /** A copy of the elements. */
  get source(): number[] {
    return [...this.elements];
  }

  /** Rows and columns count from 0. */
  getValue(row: number, column: number): number {
    return this.elements[this.indexOf(row, column)]!;
  }

  setValue(row: number, column: number, value: number): void {
    const index = this.indexOf(row, column);
    // Writing the same value again keeps the cached sum.
    if (this.elements[index] === value) return;
    this.elements[index] = value;
    this.algebraSumDirty = true;
  }

  /** The determinant for orders 2 and 3; a sum over wrapped diagonals for the others. */
  get algebraSum(): number {
    if (this.algebraSumDirty) {
      this.sum = KXMatrixUtil.algebraSum(this);
      this.algebraSumDirty = false;
    }
    return this.sum;
  }

  /** True when the matrix can be inverted. */
  get determinant(): boolean {
    // Runs a whole inversion on each read; the result isn't cached.
    return KXMatrixUtil.invert(this) !== null;
  }

  clone(): this {
    return this.cloneAttributes(new (this.constructor as new () => this)());
  }

  cloneAttributes(target: this): this {
    target.resolveMatrix(this.rows, this.columns, this.elements);
    return target;
  }

  private indexOf(row: number, column: number): number {
    // Written as a negation so that NaN is refused as well.
    if (!(row >= 0 && row < this.rows && column >= 0 && column < this.columns)) throw new IndexOutOfRangeError();
    return row * this.columns + column;
  }
}
