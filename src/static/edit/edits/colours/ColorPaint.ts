import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import { Journal } from '@edit/framework/records/Journal';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Of a profile: "a" indoors, "b" outdoors. */
export type ColorSide = 'a' | 'b';

/** A colour for one side. */
export interface Coat {
  readonly side: ColorSide;
  readonly material: MaterialData | null;
}

/**
 * Paints frames and corner posts.
 *
 * New frames take the colours that a frame was given last. An undo counts as giving the frames their former ones, so it
 * doesn't bring back what was remembered before.
 */
export class ColorPaint {
  private readonly frames: {
    readonly side: ColorSide;
    readonly before: MaterialData | null;
    after: Coat['material'];
  }[] = [];

  /** A part with a single colour has it on both sides, whichever is named. */
  paint(colors: ColorData, multi: boolean, isFrame: boolean, coats: readonly Coat[]): void {
    const [first] = coats;
    const sides = multi ? coats : first ? (['a', 'b'] as const).map((side) => ({ ...first, side })) : [];
    for (const { side, material } of sides) {
      if (isFrame) this.frames.push({ side, before: colors[side], after: material });
      colors[side] = material;
      if (side === 'a') colors.colorInvalidA = false;
      else colors.colorInvalidB = false;
    }
  }

  /** Once all are painted. */
  remember(): void {
    const { color } = DWConfig.instance.scData;
    const keep = (when: 'before' | 'after') => (): void => {
      for (const frame of this.frames) color[frame.side === 'a' ? 'frameA' : 'frameB'] = frame[when];
    };
    Journal.write(keep('after'), keep('before'), null);
  }
}
