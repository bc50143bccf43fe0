import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartSectionFrameAccessData } from '@edit/document/frames/PartSectionFrameAccessData';
import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import type { PartSectionSillData } from '@edit/document/frames/PartSectionSillData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartSectionBattenData } from '@edit/document/leaves/PartSectionBattenData';
import type { PartSectionFanAccessData } from '@edit/document/leaves/PartSectionFanAccessData';
import type { PartSectionFanData } from '@edit/document/leaves/PartSectionFanData';
import type { PartSectionTransferAccessData } from '@edit/document/leaves/PartSectionTransferAccessData';
import type { PartSectionTransferData } from '@edit/document/leaves/PartSectionTransferData';
import type { PartTransferData } from '@edit/document/leaves/PartTransferData';
import type { PartSectionStickAccessData } from '@edit/document/mullions/PartSectionStickAccessData';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionStickFanAccessData } from '@edit/document/sashBars/PartSectionStickFanAccessData';
import type { PartSectionStickFanBattenData } from '@edit/document/sashBars/PartSectionStickFanBattenData';
import type { PartSectionStickFanData } from '@edit/document/sashBars/PartSectionStickFanData';
import type { PartStickFanData } from '@edit/document/sashBars/PartStickFanData';
import { ArgumentInvalidError } from '@edit/framework/errors/errors';
import type { PartCode } from './PartCode';

/** The record class that serves each kind of part; start-up registers the same ones in `PartUtil.DATAS`. */
export interface PartKinds {
  [PartCode.FRAME]: PartFrameData;
  [PartCode.LEAF]: PartLeafData;
  [PartCode.FAN]: PartFanData;
  [PartCode.TRANSFER]: PartTransferData;
  [PartCode.GLASS]: PartGlassData;
  [PartCode.YARN]: PartYarnData;
  [PartCode.GAUZE]: PartGauzeData;
  [PartCode.STICK]: PartStickData;
  [PartCode.STICK_FAN]: PartStickFanData;
  [PartCode.CORNER]: PartCornerData;
  [PartCode.METAL_FRAME]: PartMetalFrameData;
  [PartCode.METAL_FAN]: PartMetalFanData;
  [PartCode.SECTION_FRAME]: PartSectionFrameData;
  [PartCode.SECTION_FRAME_ACCESS]: PartSectionFrameAccessData;
  [PartCode.SECTION_STICK]: PartSectionStickData;
  [PartCode.SECTION_STICK_ACCESS]: PartSectionStickAccessData;
  [PartCode.SECTION_STICK_FAN]: PartSectionStickFanData;
  [PartCode.SECTION_STICK_FAN_BATTEN]: PartSectionStickFanBattenData;
  [PartCode.SECTION_STICK_FAN_ACCESS]: PartSectionStickFanAccessData;
  [PartCode.SECTION_TRANSFER]: PartSectionTransferData;
  [PartCode.SECTION_TRANSFER_ACCESS]: PartSectionTransferAccessData;
  [PartCode.SECTION_FAN]: PartSectionFanData;
  [PartCode.SECTION_FAN_ACCESS]: PartSectionFanAccessData;
  [PartCode.SECTION_BATTEN]: PartSectionBattenData;
  [PartCode.SECTION_CORNER]: PartSectionCornerData;
  [PartCode.SECTION_SILL]: PartSectionSillData;
}

/** Frames and corner posts: what is joined side by side to a design. */
export type Module = PartFrameData | PartCornerData;

/** Several kinds with a base class in common, such as `PartUtil.SECTIONS`. */
export interface Kinds<T extends PartData> extends ReadonlySet<string> {
  readonly record?: T;
}

/** One kind, or several as a set. */
export type Kind = keyof PartKinds | Kinds<PartData>;
export type PartOf<K extends Kind> = K extends keyof PartKinds ? PartKinds[K] : K extends Kinds<infer T> ? T : never;

/**
 * Tells parts apart by kind, and the compiler their class:
 * `if (isPart(part, PartCode.FAN)) part.openMode`, `parts.filter((part) => isPart(part, PartUtil.SECTIONS))`.
 */
export function isPart<K extends readonly Kind[]>(
  part: object | null | undefined,
  ...kinds: K
): part is PartOf<K[number]> {
  if (!part) return false;
  const { code } = part as PartData;
  for (const kind of kinds) if (typeof kind === 'string' ? kind === code : kind.has(code)) return true;
  return false;
}

/** What is below a part, by priority; with kinds only those, as a list of its own. Parts that have none give none. */
export function childrenOf(part: PartData | null | undefined): readonly PartData[];
export function childrenOf<K extends readonly Kind[]>(
  part: PartData | null | undefined,
  ...kinds: K
): PartOf<K[number]>[];
export function childrenOf(part: PartData | null | undefined, ...kinds: readonly Kind[]): readonly PartData[] {
  const children = (part as { children?: readonly PartData[] | null } | null | undefined)?.children ?? [];
  return kinds.length ? children.filter((child) => isPart(child, ...kinds)) : children;
}

/** The part as what it must be, such as one that was built from the design of a frame. */
export function asPart<K extends Kind>(part: PartData | null, kind: K): PartOf<K> {
  if (isPart(part, kind)) return part;
  throw new ArgumentInvalidError();
}

/** The edge that a part lies on; parts that fill an area have none. */
export function edgeOf(part: object | null | undefined): EdgeData | null {
  return (part as { edge?: EdgeData | null } | null | undefined)?.edge ?? null;
}

/** The stored codes that kinds stand for. */
export function codesOf(kinds: readonly Kind[]): readonly string[] {
  return kinds.flatMap((kind) => (typeof kind === 'string' ? kind : [...kind]));
}
