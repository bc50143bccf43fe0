import { expect, test } from 'vitest';
import { GraphicsUtil } from '@edit/views/canvas/GraphicsUtil';

/** What a routine draws: the kind of each step and where it ends. */
function trace(draw: (surface: Parameters<typeof GraphicsUtil.drawDash>[0] & object) => void): string {
  const steps: string[] = [];
  const note = (kind: string, x: number, y: number) => steps.push(`${kind}${Math.round(x) || 0},${Math.round(y) || 0}`);
  draw({
    moveTo: (x, y) => note('M', x, y),
    lineTo: (x, y) => note('L', x, y),
    quadraticCurveTo: (_cx, _cy, x, y) => note('Q', x, y),
  });
  return steps.join(' ');
}

const [a, b, c] = [
  { x: 0, y: 0 },
  { x: 10, y: 0 },
  { x: 10, y: 10 },
];

test.each([
  ['dashes, with a point where a gap ends', (g) => GraphicsUtil.drawDash(g, a, b), 'M0,0 L5,0 M10,0 L10,0'],
  ['a last dash that is cut', (g) => GraphicsUtil.drawDash(g, a, b, 8, 1), 'M0,0 L8,0 M9,0 L10,0'],
  ['no dashes without a length', (g) => GraphicsUtil.drawDash(g, a, b, 0), ''],
  ['no dashes without an end', (g) => GraphicsUtil.drawDash(g, a, null), ''],
  ['a closed outline from a list', (g) => GraphicsUtil.drawShape(g, true, [a, b, c]), 'M0,0 L10,0 L10,10 L0,0'],
  ['an open one from points', (g) => GraphicsUtil.drawShape(g, false, a, b, c), 'M0,0 L10,0 L10,10'],
  ['nothing without points', (g) => GraphicsUtil.drawShape(g, true, []), ''],
  ['half a turn', (g) => GraphicsUtil.drawArc(g, 0, Math.PI), 'M20,0 Q14,14 Q0,20 Q-14,14 Q-20,0'],
  [
    'more than a turn back is one forward',
    (g) => GraphicsUtil.drawArc(g, 0, -3 * Math.PI),
    'M20,0 Q14,14 Q0,20 Q-14,14 Q-20,0 Q-14,-14 Q0,-20 Q14,-14 Q20,0',
  ],
  ['a wedge', (g) => GraphicsUtil.drawWedge(g, 0, Math.PI / 2), 'M0,0 L20,0 Q14,14 Q0,20 L0,0'],
  [
    'a turned ellipse',
    (g) => GraphicsUtil.drawEllipse(g, 20, 10, 0, 0, Math.PI / 2),
    'M0,20 Q-7,14 Q-10,0 Q-7,-14 Q0,-20 Q7,-14 Q10,0 Q7,14 Q0,20',
  ],
  ['a square', (g) => GraphicsUtil.drawPolygon(g, 4), 'M20,0 L0,20 L-20,0 L0,-20 L20,0'],
  ['a star', (g) => GraphicsUtil.drawStar(g, 2), 'M20,0 L0,10 L-20,0 L0,-10 L20,0'],
  ['a burst', (g) => GraphicsUtil.drawBurst(g, 2), 'M20,0 Q0,10 Q-20,0 Q0,-10 Q20,0'],
] as [string, Parameters<typeof trace>[0], string][])('%s', (_name, draw, steps) => {
  expect(trace(draw)).toBe(steps);
});
