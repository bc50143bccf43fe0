import { EdgeCode } from '@edit/codes/EdgeCode';
import type { EdgeArcData } from './EdgeArcData';
import type { EdgeComplexData } from './EdgeComplexData';
import type { EdgeData } from './EdgeData';

type Coded = { readonly code: number } | null | undefined;

/** Tells edges apart, and the compiler their class. */
export const isArc = (edge: Coded): edge is EdgeArcData => edge?.code === EdgeCode.ARC;

/** Whether the edge is a line of several pieces, such as that of a mullion with bends. */
export const isComplex = (edge: Coded): edge is EdgeComplexData => edge?.code === EdgeCode.COMPLEX;

/** The straight or curved lines that an edge is made of: itself, unless it has several pieces. */
export function linesOf(edge: EdgeData | null): readonly EdgeData[] {
  if (!edge) return [];
  return isComplex(edge) ? (edge.children?.toArray() ?? []) : [edge];
}
