import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { GlassHoleChangeCommand } from './GlassHoleChangeCommand';

/** Limits of typed sizes, in mm. */
const LARGEST = { radius: 200, side: 400 };

/** Takes the number that was typed at a ruler of a hole. */
export class GlassHolePositionCommand extends GlassHoleChangeCommand {
  /** @param value of the two distances up to the rim of the hole, in mm */
  constructor(hole: PartGlassHoleData, direction: string, value: number) {
    const round = hole.type === 0;
    const values: Readonly<Record<string, object>> = {
      hole_top: { top: value + (round ? hole.r : hole.height / 2) },
      hole_left: { left: value + (round ? hole.r : hole.width / 2) },
      hole_radiu: { r: Math.min(value, LARGEST.radius) },
      hole_width: { width: Math.min(value, LARGEST.side) },
      hole_height: { height: Math.min(value, LARGEST.side) },
    };
    super(hole, values[direction] ?? {});
  }
}
