import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { childrenOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { PartUtil } from '@edit/document/parts/PartUtil';

type Answers = readonly (readonly [label: string, value: string])[];

/** What was answered before the order. All else is as the product has it. */
function answersOf({ bordure, orderOptions }: PartFrameData): Answers {
  // One that isn't offered follows from another answer.
  const isOffered = ({ options, value }: OrderOptionData): boolean =>
    !options?.length || options.map(String).includes(String(value));
  const own = (orderOptions ?? []).filter((option) => {
    const { options, template, value } = option;
    return value && isOffered(option) && String(value) !== String(template?.valueDefault || (options?.[0] ?? ''));
  });
  // Which sides are wrapped is no question of the product, but goes with the casing.
  const place = CasingUtil.isWrapped(bordure) && bordure!.wrappingPosition;
  const sides = place ? [['包边位置', String(place)] as const] : [];
  return [...own.map(({ label, value }) => [label, String(value)] as const), ...sides];
}

/** Those that a frame doesn't have. */
function missing(answers: Answers, { orderOptions }: PartFrameData): string[] {
  const now = new Map(orderOptions?.map(({ label, value }) => [label, String(value)]));
  return answers.filter(([label, value]) => now.get(label) !== value).map(([label, value]) => `${label}：${value}`);
}

/** What was answered for a frame that is gone, and isn't for the one that was drawn in its place. */
export const missingAnswers = (former: PartFrameData, frame: PartFrameData): string[] =>
  missing(answersOf(former), frame);

const glassOf = (leaf: PartLeafData): readonly string[] =>
  PartUtil.retrieveGlassInLeaf(leaf).map((glass) => GlassUtil.createGlassLabel(glass));

/** Mullions whose ends cut through the frame, or are mitred with it. */
const jointsOf = (frame: PartFrameData): string[] =>
  childrenOf(frame, PartCode.STICK)
    .flatMap((stick) => childrenOf(stick, PartCode.SECTION_STICK))
    .flatMap(({ bale, lapA, lapB }) => [lapA, lapB].map((lap) => [bale, lap?.type ?? ''] as const))
    .filter(([, type]) => type !== LapTypeStick.DIRECT_T && type in LapTypeStick.LABELS)
    .map(([bale, type]) => `${bale} 搭接：${LapTypeStick.LABELS[type]}`);

/** Notes the glass of a frame. @returns tells which chosen one has gone with leaves that the frame has no longer */
export function noteGlass(frame: PartFrameData): () => string[] {
  const glasses = PartUtil.retrieveLeafsInFrame(frame).map((leaf) => {
    const chosen = PartUtil.retrieveGlassInLeaf(leaf).filter((glass) => !GlassUtil.isUsual(glass));
    return { leaf, labels: chosen.map((glass) => GlassUtil.createGlassLabel(glass)) };
  });
  return () => {
    const leaves = PartUtil.retrieveLeafsInFrame(frame);
    return [...new Set(glasses.filter(({ leaf }) => !leaves.includes(leaf)).flatMap(({ labels }) => labels))];
  };
}

/**
 * Notes what was chosen for a frame and how it is glazed, before it is built of another product.
 * @returns tells which of it the frame has no longer; what went with a leaf isn't named
 */
export function noteChoices(frame: PartFrameData): () => string[] {
  const answers = answersOf(frame);
  const joints = jointsOf(frame);
  // Usual glass, too: that of the new product may be thinner.
  const glasses = PartUtil.retrieveLeafsInFrame(frame).map((leaf) => ({ leaf, labels: glassOf(leaf) }));
  return () => {
    const leaves = PartUtil.retrieveLeafsInFrame(frame);
    const lost = glasses
      .filter(({ leaf }) => leaves.includes(leaf))
      .flatMap(({ labels, leaf }) => labels.filter((label) => !glassOf(leaf).includes(label)));
    const now = jointsOf(frame);
    return [
      ...missing(answers, frame),
      ...new Set(joints.filter((joint) => !now.includes(joint))),
      ...[...new Set(lost)].map((label) => `玻璃：${label}`),
    ];
  };
}
