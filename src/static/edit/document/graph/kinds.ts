import { EdgeCode } from '../codes/EdgeCode';
import type { EdgeArcData } from './EdgeArcData';
import type { EdgeComplexData } from './EdgeComplexData';
import type { EdgeData } from './EdgeData';

type Coded = { readonly code: number } | null | undefined;

/** Tells edges apart, and the compiler their class. */
export const isArc = (edge: Coded): edge is EdgeArcData => edge?.code === EdgeCode.ARC;

/** Whether the edge is a line of several pieces, such as that of a mullion with bends. */
export const isComplex = (edge: Coded): edge is EdgeComplexData => edge?.code === EdgeCode.COMPLEX;

/** The pieces of a line that has several, else the edge itself. */
export const piecesOf = (edge: EdgeData): readonly EdgeData[] =>
  isComplex(edge) ? (edge.children?.toArray() ?? []) : [edge];
