import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { FrameEdgeRulers } from '@edit/views/rulers/FrameEdgeRulers';
import { FrameSpace, type RulerSettings } from '@edit/views/rulers/FrameSpace';
import { RulerChains } from '@edit/views/rulers/RulerChains';
import type { RulerItem } from '@edit/views/rulers/RulerItem';
import type { Axis, Sides } from '@edit/views/rulers/RulerLevels';
import { planSession } from '@tests/fixtures/plans';
import { beforeEach, expect, test } from 'vitest';
import { Drawing } from './drawing';

const SETTINGS: RulerSettings = { accuracy: 2, reverseRuler: false, equipartitionRuler: true };

let drawing: Drawing;
beforeEach(() => {
  planSession();
  drawing = new Drawing();
});

/** One text a level: "0-900-1500" for touching rulers, "*" marks those that move their start. */
function texts(levels: RulerItem[][], axis: Axis): string[] {
  return levels.map((level) => level.map(({ p1, p2, prev }) => `${p1[axis]}-${p2[axis]}${prev ? '*' : ''}`).join(' '));
}

function rulersOf(frame: PartFrameData, axis: Axis, settings: Partial<RulerSettings> = {}) {
  const space = new FrameSpace(frame, axis, { ...SETTINGS, ...settings });
  const chains = new RulerChains(space);
  const show = ({ near, far }: Sides<RulerItem>) => ({ near: texts(near, axis), far: texts(far, axis) });
  return {
    leaf: show(chains.filterLeafs()),
    stick: show(chains.filterStickEdges()),
    frame: show(new FrameEdgeRulers(space).filterFrameEdges()),
  };
}

const NONE = { near: [], far: [] };

test('one upright mullion: the widths above the frame, no heights', () => {
  const frame = drawing.window(1500, 1200);
  drawing.mullion(frame, [600, 1200], [600, 0]);
  expect(rulersOf(frame, 'x')).toEqual({ leaf: NONE, stick: { near: ['0-600 600-1500*'], far: [] }, frame: NONE });
  expect(rulersOf(frame, 'y')).toEqual({ leaf: NONE, stick: NONE, frame: NONE });
});

test('mullions that meet at other places on each side give a chain each', () => {
  const frame = drawing.window(2000, 1600);
  drawing.mullion(frame, [0, 500], [2000, 500]);
  drawing.mullion(frame, [700, 500], [700, 0]);
  drawing.mullion(frame, [1200, 1600], [1200, 500]);
  expect(rulersOf(frame, 'x').stick).toEqual({ near: ['0-700 700-2000*'], far: ['0-1200 1200-2000*'] });
  expect(rulersOf(frame, 'y').stick).toEqual({ near: ['0-500 500-1600*'], far: [] });
});

test('a chain within a longer one is needless', () => {
  const frame = drawing.window(2000, 1600);
  drawing.mullion(frame, [0, 500], [2000, 500]);
  drawing.mullion(frame, [700, 1600], [700, 500]);
  drawing.mullion(frame, [700, 1000], [2000, 1000]);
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
  expect(rulersOf(frame, 'x').frame).toEqual({ near: ['0-800 800-2000*'], far: [] });
  expect(rulersOf(frame, 'y').frame).toEqual({ near: [], far: ['0-900 900-2000*'] });
});

test('equally spaced mullions show their distances only while the setting asks for them', () => {
  const frame = drawing.window(1800, 1200);
  for (const x of [600, 1200]) drawing.mullion(frame, [x, 1200], [x, 0], { equipartitionGroup: 'R1' });
  expect(rulersOf(frame, 'x').stick.near).toEqual(['0-600 600-1200 1200-1800*']);
  expect(rulersOf(frame, 'x', { reverseRuler: true }).stick.near).toEqual(['0-600 600-1200* 1200-1800*']);
  expect(rulersOf(frame, 'x', { equipartitionRuler: false }).stick).toEqual(NONE);
});
