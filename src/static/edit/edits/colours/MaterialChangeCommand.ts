import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ColorPaint, type ColorSide } from './ColorPaint';

/** Gives a frame or corner post another colour. */
export class MaterialChangeCommand extends DWCommand {
  /**
   * @param multi whether the part has a colour of its own indoors and outdoors
   * @param sideB a second side, if both change
   */
  constructor(
    readonly part: Module,
    readonly colors: ColorData,
    readonly multi: boolean,
    readonly side: ColorSide,
    readonly materialNew: MaterialData | null,
    readonly sideB: ColorSide | null = null,
    readonly materialBNew: MaterialData | null = null,
  ) {
    super();
  }

  override processExecute(): void {
    const { colors, logics, materialBNew, materialNew, multi, part, side, sideB } = this;
    const coats = [{ side, material: materialNew }, ...(sideB ? [{ side: sideB, material: materialBNew }] : [])];
    const paint = new ColorPaint();
    paint.paint(colors, multi, part.code === PartCode.FRAME, coats);
    paint.remember();
    logics.sketch.updateParts();
  }
}
