import { SCREEN, MESH } from '../definitions/schemes';
import type { CornerDefinition, FrameDefinition, LeafDefinition, MullionDefinition } from '../definitions/schemes';
import { arc, arcOver, inset, points, rectangle } from './outlines';
import type { Point } from './Painter';
import { windowPicture, type Pane } from './windowPicture';

// A typical window, in mm; bars are drawn broader than they are, to be seen at 60 px.
const WIDTH = 1200;
const HEIGHT = 960;
const BAR = 84;

const CUT = points([0, HEIGHT, 0, 0, 780, 0, WIDTH, 420, WIDTH, HEIGHT]);

/** A fixed light beside a casement, two sliding panels, or a leaf under a fixed light. */
export function productPicture(kind: 'casement' | 'slider' | 'door'): Uint8Array {
  const pane = (left: number, top: number, right: number, bottom: number, mode: number): Pane => ({
    outline: rectangle(left, top, right, bottom),
    mode,
  });
  const frame = (width: number, height: number, ...panes: Pane[]): Uint8Array =>
    windowPicture({ frames: [rectangle(0, 0, width, height)], panes }, 240);
  switch (kind) {
    case 'door':
      return frame(1000, 2400, pane(80, 80, 920, 460, 0), pane(80, 540, 920, 2400, 202));
    case 'slider':
      return frame(1500, 1200, pane(60, 60, 714, 1140, 101), pane(786, 60, 1440, 1140, 102));
    case 'casement':
      return frame(1500, 1200, pane(60, 60, 564, 1140, 0), pane(636, 60, 1440, 1140, 203));
  }
}

export function framePicture({ shape, arcs }: FrameDefinition): Uint8Array {
  const outline = frameOutline(shape, arcs !== undefined);
  return windowPicture({ frames: [outline], panes: [{ outline: inset(outline, BAR), glazed: false }] });
}

/** As the editor adds a frame of this design. */
export function frameOutline(shape: FrameDefinition['shape'], arched: boolean): readonly Point[] {
  switch (shape) {
    case 'arc':
      return arc([WIDTH / 2, WIDTH / 2], WIDTH / 2, 180, 0);
    case 'missing_tr':
      return points([0, 600, 0, 0, WIDTH, 0, WIDTH, HEIGHT, 480, HEIGHT, 480, 600]);
    case 'free':
      return points([240, HEIGHT, 0, 380, 560, 0, WIDTH, 260, 1040, HEIGHT]);
    default: {
      if (!arched) return rectangle(0, 0, WIDTH, HEIGHT);
      const rise = 260;
      return [[0, HEIGHT], ...arcOver([0, rise], [WIDTH, rise], rise), [WIDTH, HEIGHT]];
    }
  }
}

export function mullionPicture({ shape }: MullionDefinition): Uint8Array {
  const [l, t, r, b] = [BAR, BAR, WIDTH - BAR, HEIGHT - BAR];
  const [x, y, half] = [WIDTH / 2, HEIGHT / 2, BAR / 2];
  const panes: Record<MullionDefinition['shape'], readonly (readonly Point[])[]> = {
    line_v: [rectangle(l, t, x - half, b), rectangle(x + half, t, r, b)],
    line_h: [rectangle(l, t, r, y - half), rectangle(l, y + half, r, b)],
    free: [points([l, b - BAR, l, t, r - BAR * 1.3, t]), points([l + BAR * 1.3, b, r, t + BAR, r, b])],
  };
  return windowPicture({
    frames: [rectangle(0, 0, WIDTH, HEIGHT)],
    panes: panes[shape].map((outline) => ({ outline, glazed: false })),
  });
}

export function leafPicture({ free, sashes }: LeafDefinition): Uint8Array {
  const splits = Math.max(...sashes.map(({ split }) => split));
  const outline = free ? CUT : rectangle(0, 0, WIDTH, HEIGHT);
  const width = (WIDTH - BAR * (splits + 1)) / splits;
  const panes = Array.from({ length: splits }, (_, index): Pane => {
    const own = sashes.filter(({ split }) => split === index + 1);
    const left = BAR + index * (width + BAR);
    const cover = own.some(({ type }) => type === SCREEN) ? 'screen' : own.some(({ type }) => type === MESH) && 'bars';
    return {
      outline: free ? inset(outline, BAR) : rectangle(left, BAR, left + width, HEIGHT - BAR),
      mode: own[0]!.mode,
      ...(cover && { cover }),
    };
  });
  return windowPicture({ frames: [outline], panes });
}

export function transferPicture(): Uint8Array {
  const outline = rectangle(0, 0, WIDTH, HEIGHT);
  return windowPicture({
    frames: [outline],
    panes: [BAR, BAR * 2.2].map((distance) => ({ outline: inset(outline, distance), glazed: false })),
  });
}

/** Seen from above: two walls of glass that meet at the post. */
export function cornerPicture({ angle }: CornerDefinition): Uint8Array {
  const turn = ((180 - angle) * Math.PI) / 180;
  const depth = 170;
  const leg = 700;
  // From the outer corner to where the post ends and the walls begin; a straight joint is a strip.
  const reach = Math.max(depth * Math.tan(turn / 2), 30);
  const turned = (x: number, y: number): Point => [
    x * Math.cos(turn) - y * Math.sin(turn),
    x * Math.sin(turn) + y * Math.cos(turn),
  ];
  const post = [...points([-reach, depth, -reach, 0, 0, 0]), turned(reach, 0), turned(reach, depth)];
  const right = [turned(reach, 0), turned(leg, 0), turned(leg, depth), turned(reach, depth)];
  return windowPicture({ frames: [rectangle(-leg, 0, -reach, depth), post, right], panes: [] });
}
