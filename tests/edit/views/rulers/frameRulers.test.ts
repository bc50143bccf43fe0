/*
 * Checks which chains of sizes a frame gets along its widths and heights, and on which side they
 * stand. A test draws a frame with mullions, and rulersOf() reads it along one axis and writes the
 * result as short texts, which are compared as a whole. For widths, near is above the frame and
 * far below it; for heights, near is left and far is right.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { FrameEdgeRulers } from '@edit/views/rulers/FrameEdgeRulers';
import { FrameSpace, type RulerSettings } from '@edit/views/rulers/FrameSpace';
import { RulerChains } from '@edit/views/rulers/RulerChains';
import type { RulerItem } from '@edit/views/rulers/RulerItem';
import type { Axis, Sides } from '@edit/views/rulers/RulerLevels';
import { type Drawing, rectangle } from '@tests/fixtures/Drawing';
import { startDrawing } from '../../calculation/layout/calculated';

const SETTINGS: RulerSettings = { reverseRuler: false, equipartitionRuler: true };
const NONE = { near: [], far: [] };

let drawing: Drawing;
// "void" drops the value of the assignment, so the hook hands nothing back to Vitest, which would
// run a returned function as a cleanup.
beforeEach(() => void ({ drawing } = startDrawing()));

/** One text a level; "*" marks rulers that move their start. */
function texts(levels: RulerItem[][], axis: Axis): string[] {
  return levels.map((level) => level.map(({ p1, p2, prev }) => `${p1[axis]}-${p2[axis]}${prev ? '*' : ''}`).join(' '));
}

/**
 * Builds a new space at each call, so the same frame can be read again after a change of settings.
 * Sizes between mullions and those of the frame's own sides are kept apart.
 */
function rulersOf(frame: PartFrameData, axis: Axis, settings: Partial<RulerSettings> = {}) {
  const space = new FrameSpace(frame, axis, { ...SETTINGS, ...settings });
  const show = ({ near, far }: Sides<RulerItem>) => ({ near: texts(near, axis), far: texts(far, axis) });
  return {
    stick: show(new RulerChains(space).filterStickEdges()),
    frame: show(new FrameEdgeRulers(space).filterFrameEdges()),
  };
}

test('one upright mullion: the widths above the frame, no heights', () => {
  const frame = drawing.frame(rectangle(1500, 1200));
  drawing.mullion(frame.area!, [600, 1200], [600, 0]);
  // The last size carries the star: its end is the frame's side, so a typed value moves the
  // mullion at 600 instead. A plain rectangle adds no sizes of its own sides.
  expect(rulersOf(frame, 'x')).toEqual({ stick: { near: ['0-600 600-1500*'], far: [] }, frame: NONE });
  expect(rulersOf(frame, 'y')).toEqual({ stick: NONE, frame: NONE });
});

test('sides that are divided at other places have a chain each', () => {
  const frame = drawing.frame(rectangle(2000, 1600));
  const [above, below] = drawing.mullion(frame.area!, [0, 500], [2000, 500]);
  drawing.mullion(above, [700, 500], [700, 0]);
  drawing.mullion(below, [1200, 1600], [1200, 500]);
  expect(rulersOf(frame, 'x').stick).toEqual({ near: ['0-700 700-2000*'], far: ['0-1200 1200-2000*'] });
  // Both sides of the frame are divided at 500 alone, so one chain of heights is enough and the
  // far side stays empty.
  expect(rulersOf(frame, 'y').stick).toEqual({ near: ['0-500 500-1600*'], far: [] });
});

test('a chain within a longer one is needless', () => {
  const frame = drawing.frame(rectangle(2000, 1600));
  const [, below] = drawing.mullion(frame.area!, [0, 500], [2000, 500]);
  const [, right] = drawing.mullion(below, [700, 1600], [700, 500]);
  drawing.mullion(right, [700, 1000], [2000, 1000]);
  // The upright mullion's right side shows 500, 1000 and 1600 as well.
  expect(rulersOf(frame, 'y').stick).toEqual({ near: ['0-500 500-1600*'], far: ['0-500 500-1000 1000-1600*'] });
});

test('an L-shaped frame: its short sides share a level', () => {
  const frame = drawing.frame([
    [0, 2000],
    [0, 0],
    [800, 0],
    [800, 900],
    [2000, 900],
    [2000, 2000],
  ]);
  // The sides from 0 to 800 and from 800 to 2000 both face upwards, though they lie at different
  // heights, so they fit into one row above. The two that face right make up the heights in the
  // same way.
  expect(rulersOf(frame, 'x').frame).toEqual({ near: ['0-800 800-2000*'], far: [] });
  expect(rulersOf(frame, 'y').frame).toEqual({ near: [], far: ['0-900 900-2000*'] });
});

test('equally spaced mullions show their distances only while the setting asks for them', () => {
  const frame = drawing.frame(rectangle(1800, 1200));
  const [, right] = drawing.mullion(frame.area!, [600, 1200], [600, 0]);
  drawing.mullion(right, [1200, 1200], [1200, 0]);
  // The group marks the mullions as equally spaced; three openings of 600 fill the width of 1800.
  for (const part of frame.children) if (part.code === 'stick') (part as PartStickData).equipartitionGroup = 'R1';
  expect(rulersOf(frame, 'x').stick.near).toEqual(['0-600 600-1200 1200-1800*']);
  // With reverseRuler, the sizes after the first move their start, not just the last one.
  expect(rulersOf(frame, 'x', { reverseRuler: true }).stick.near).toEqual(['0-600 600-1200* 1200-1800*']);
  expect(rulersOf(frame, 'x', { equipartitionRuler: false }).stick).toEqual(NONE);
});
