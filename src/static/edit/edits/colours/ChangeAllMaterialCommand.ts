import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { hasOption } from '../parts/OfferedChangeCommand';
import { type Coat, ColorPaint, type ColorSide } from './ColorPaint';

/** Gives the colours that were chosen for one frame or corner post, the host, to all of them. */
export class ChangeAllMaterialCommand extends DWCommand {
  /**
   * @param hostMulti whether the host has a colour of its own indoors and outdoors
   * @param sideB a second side, if both were chosen
   * @param sourceType 0 only for parts whose series offers the colour
   */
  constructor(
    readonly hostCode: string,
    readonly hostMulti: boolean,
    readonly side: ColorSide,
    readonly material: MaterialData,
    readonly sideB: ColorSide | '' | null = '',
    readonly materialB: MaterialData | null = null,
    readonly sourceType = 0,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, plan } = this;
    const paint = new ColorPaint();
    for (const part of plan!.partsOf<'frame' | 'corner'>(PartCode.FRAME, PartCode.CORNER)) {
      const coats = this.coatsFor(part).filter((coat) => this.isOffered(part, coat));
      if (coats.length) paint.paint(part.colors, part.multiColor, part.code === PartCode.FRAME, coats);
    }
    paint.remember();
    logics.sketch.updateParts();
  }

  /** What the host's choice means for another part. */
  private coatsFor(part: Module): Coat[] {
    const { hostCode, hostMulti, material, materialB, side, sideB } = this;
    const chosen: Coat[] = [{ side, material }, ...(sideB ? [{ side: sideB, material: materialB }] : [])];
    // Among frames a side is a side, and a single colour is that of the indoor one.
    if (part.code === PartCode.FRAME && hostCode === PartCode.FRAME)
      return part.multiColor ? chosen : chosen.filter((coat) => coat.side === 'a');
    if (part.multiColor) return hostMulti ? chosen : [{ side: 'b', material }];
    // A corner post with one colour looks like the others from outdoors.
    if (!hostMulti) return [{ side: 'a', material }];
    return chosen.filter((coat) => coat.side === 'b').map((coat) => ({ ...coat, side: 'a' }));
  }

  private isOffered({ bom, multiColor }: Module, { side, material }: Coat): boolean {
    if (this.sourceType !== 0) return true;
    const options = side === 'b' && multiColor ? bom?.materialsB : bom?.materialsA;
    return material !== null && hasOption(options, material);
  }
}
