import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { PartFrameData } from '../frames/PartFrameData';
import { ModuleMemo } from './ModuleMemo';

const ofFrames = new ModuleMemo((frame: PartFrameData) => frame.bounds);

/** The bounds of a module. Those of a frame are found out once for each change of it, and shared: don't write to them. */
export const boundsOf = (module: Module): Readonly<Rectangle> | null =>
  isPart(module, PartCode.FRAME) ? ofFrames.get(module) : module.bounds;
