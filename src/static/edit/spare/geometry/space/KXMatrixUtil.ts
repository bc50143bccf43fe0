/*
 * Adds, multiplies, transposes and inverts matrices, and computes the sum that KXMatrix caches.
 * The methods read their operands through source, which is a copy, work on flat lists or plain
 * rows, and leave the operands untouched. Results are built by create from a row count, a column
 * count and the elements. Sizes that don't fit give null in a sum or difference but an error in a
 * product.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MatrixMultiplyUnMatchError } from '@edit/framework/errors/errors';
import type { KXMatrix } from './KXMatrix';

/** Pivots below this share of the largest element count as zero. */
const SINGULAR = 1e-12;

/** Matrix arithmetic; every answer is a new matrix. */
export class KXMatrixUtil extends NoInstance {
  /** Null when the sizes differ. */
  static add(a: KXMatrix, b: KXMatrix): KXMatrix | null {
    return combine(a, b, 1);
  }

  static subject(a: KXMatrix, b: KXMatrix): KXMatrix | null {
    return combine(a, b, -1);
  }

  static multiply(a: KXMatrix, b: KXMatrix): KXMatrix {
    if (a.numColumn !== b.numRow) throw new MatrixMultiplyUnMatchError();
    // Each read of source copies all elements, so it is taken once, outside the loops.
    const left = a.source;
    const right = b.source;
    const result = new Array<number>(a.numRow * b.numColumn).fill(0);
    for (let row = 0; row < a.numRow; row++)
      for (let u = 0; u < a.numColumn; u++) {
        const factor = left[row * a.numColumn + u]!;
        // A zero factor adds nothing, so its pass over the row of b is skipped.
        if (factor)
          for (let c = 0; c < b.numColumn; c++) result[row * b.numColumn + c]! += factor * right[u * b.numColumn + c]!;
      }
    return create(a, a.numRow, b.numColumn, result);
  }

  static multiplyNum(m: KXMatrix, factor: number): KXMatrix {
    return create(
      m,
      m.numRow,
      m.numColumn,
      m.source.map((value) => value * factor),
    );
  }

  static transpose(m: KXMatrix): KXMatrix {
    const { source, numRow, numColumn } = m;
    return create(
      m,
      numColumn,
      numRow,
      source.map((_, i) => source[(i % numRow) * numColumn + Math.floor(i / numRow)]!),
    );
  }

  /** Null when the matrix has no inverse. */
  static invert(m: KXMatrix): KXMatrix | null {
    const n = m.numRow;
    if (n !== m.numColumn || !n) return null;
    const { source } = m;
    // Relative to the largest element, so scaling the whole matrix doesn't change the verdict.
    const smallest = SINGULAR * Math.max(...source.map(Math.abs));
    const rows = Array.from({ length: n }, (_, r) => [
      ...source.slice(r * n, (r + 1) * n),
      ...Array.from({ length: n }, (__, c) => Number(r === c)),
    ]);
    for (let column = 0; column < n; column++) {
      // The largest remaining element becomes the pivot, which limits rounding errors and copes
      // with a 0 on the diagonal, as in 0 1 and 1 0.
      let best = column;
      for (let r = column + 1; r < n; r++) if (Math.abs(rows[r]![column]!) > Math.abs(rows[best]![column]!)) best = r;
      const pivot = rows[best]!;
      // Negated so that NaN also ends in null; for an all-zero matrix the limit is 0 and 0 isn't
      // above it.
      if (!(Math.abs(pivot[column]!) > smallest)) return null;
      // Half of a swap: the current row moves to the pivot's place, and the scaled pivot row then
      // takes its own.
      rows[best] = rows[column]!;
      const scale = pivot[column]!;
      rows[column] = pivot.map((value) => value / scale);
      rows.forEach((row, r) => {
        const factor = row[column]!;
        if (r !== column && factor) rows[r] = row.map((value, c) => value - factor * rows[column]![c]!);
      });
    }
    return create(
      m,
      n,
      n,
      rows.flatMap((row) => row.slice(n)),
    );
  }

  /** 0 for a matrix that isn't square. */
  static algebraSum(m: KXMatrix): number {
    return m.numRow === m.numColumn ? KXMatrixUtil.__algebraSum(m.source, m.numRow) : 0;
  }

  /** The products along the wrapped diagonals less those along the wrapped anti-diagonals. */
  static __algebraSum(list: readonly number[], n: number): number {
    // With order 2 the wrapped diagonals and anti-diagonals are the same pairs, so the loop below
    // would always give 0.
    if (n === 2) return list[0]! * list[3]! - list[2]! * list[1]!;
    let sum = 0;
    for (let start = 0; start < n; start++) {
      let falling = 1;
      let rising = 1;
      for (let row = 0; row < n; row++) {
        falling *= list[row * n + ((start + row) % n)]!;
        // Adding n keeps the column from going negative. For order 3 and start 0, falling takes
        // elements 0, 4, 8 and rising 0, 5, 7.
        rising *= list[row * n + ((n + start - row) % n)]!;
      }
      sum += falling - rising;
    }
    return sum;
  }
}

/** Of the same class as the first operand, which spares this file from importing the matrix. */
const create = (like: KXMatrix, rows: number, columns: number, elements: number[]): KXMatrix =>
  new (like.constructor as new (...args: unknown[]) => KXMatrix)(rows, columns, elements);

function combine(a: KXMatrix, b: KXMatrix, sign: number): KXMatrix | null {
  if (a.numRow !== b.numRow || a.numColumn !== b.numColumn) return null;
  const right = b.source;
  return create(
    a,
    a.numRow,
    a.numColumn,
    a.source.map((value, i) => value + sign * right[i]!),
  );
}
