import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { turned } from '../geometry/BentFrame';
import { type OpeningContent, type OpeningDescription, OpeningUtil, type OpeningStep } from '../geometry/OpeningUtil';
import type { D3ExportFanActiveSet, D3ExportLeafSet, D3ExportProjectSet } from './D3ExportProjectSet';
import type { BentFrameInfo } from './ModelExporter';

/** Hardware that rocks while its sashes open in stages. */
const ROCKING: ReadonlySet<string> = new Set(['15380', '15377']);

/**
 * How the sashes of an exported model open: each of their meshes by its name in the file, in the coordinates of the whole
 * model.
 */
export function describeOpenings(
  { frames }: D3ExportProjectSet,
  bentFrames: ReadonlyMap<string, BentFrameInfo>,
  isWindow: boolean,
): OpeningDescription {
  const leafs = frames
    .flatMap((frame) => frame.leafs)
    .map((leaf) => ({
      fans: describeRocking(leaf) ?? leaf.fanActives.flatMap((fan) => describe(fan, bentFrames, isWindow)),
    }));
  return { leafs: leafs.filter(({ fans }) => fans.length) };
}

function describe(
  { fan, frameID, node, parts }: D3ExportFanActiveSet,
  bentFrames: ReadonlyMap<string, BentFrameInfo>,
  isWindow: boolean,
): OpeningContent[] {
  const bent = bentFrames.get(frameID)?.bent ?? null;
  const { animation, openMode } = OpeningUtil.describe(fan, bent, isWindow);
  return animation.length
    ? named(
        parts,
        openMode,
        animation.map((step) => moved(step, node)),
      )
    : [];
}

function describeRocking({ fanActives, fanBrights }: D3ExportLeafSet): OpeningContent[] | null {
  const handle = fanBrights.flatMap(({ metals }) => metals).findLast(({ data }) => ROCKING.has(data.id));
  if (!handle) return null;
  const { fans } = OpeningUtil.describeRocking(
    fanActives.map(({ fan }) => fan),
    handle.handle,
  );
  return fans.flatMap((content) => {
    // The content that isn't a sash is the handle, which turns about its own middle.
    const set = fanActives.find(({ fan }) => fan.id === content.content);
    const place = set?.node ?? { toGlobal: handle.matrix };
    return named(
      set?.parts ?? [handle.handle],
      content.openMode,
      content.animation.map((step) => moved(step, place)),
    );
  });
}

/** Readers know a node by its name up to the first "-". */
const named = (names: readonly string[], openMode: number, animation: OpeningStep[]): OpeningContent[] =>
  names.map((name) => ({ content: name.split('-')[0]!, openMode, animation }));

function moved(step: OpeningStep, { toGlobal }: { readonly toGlobal: Matrix4Like }): OpeningStep {
  const { offset, rotate } = step;
  const place = (point: Vector3Like): Vector3 => Matrix4Helper.transformVector(toGlobal, Vector3.from(point));
  return {
    ...step,
    ...(rotate && { rotate: { ...rotate, pivot: place(rotate.pivot), axis: turned(toGlobal, rotate.axis) } }),
    offset: turned(toGlobal, offset),
  };
}
