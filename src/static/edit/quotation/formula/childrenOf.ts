import type { PartData } from '@edit/document/parts/PartData';

/** The children of a kind, or of several. */
export function childrenOf<T extends PartData>(part: PartData | null, ...codes: string[]): T[] {
  const children = (part as (PartData & { children?: readonly PartData[] | null }) | null)?.children ?? [];
  return children.filter(({ code }) => codes.includes(code)) as T[];
}
