import { ShapeUtil } from '@edit/calculation/profiles/ShapeUtil';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

/** Holes that are drilled through glass. */
export class GlassHoleLogic extends DWLogic {
  /** What the hole is measured in: the frame, or the sash that holds the glass. */
  getBounds({ part, position }: PartGlassHoleData): Rectangle {
    if (position.includes('框')) return part?.frame?.area?.bounds ?? new Rectangle();
    return part?.fan ? ShapeUtil.calcRect(ShapeUtil.getShapePointsFan(part.fan, true)) : new Rectangle();
  }

  /** Keeps the hole in its place when what it is measured in had another size before, in mm. */
  scaleHoleData(hole: PartGlassHoleData, oldWidth: number, oldHeight: number): void {
    const { width, height } = this.getBounds(hole);
    const scale = (distance: number, size: number, old: number): number =>
      old > 0 ? MathUtil.float((distance * size) / old, 2) : distance;
    hole.left = scale(hole.left, width, oldWidth);
    hole.right = scale(hole.right, width, oldWidth);
    hole.top = scale(hole.top, height, oldHeight);
    hole.bottom = scale(hole.bottom, height, oldHeight);
  }

  displayView(show: boolean, glass: PartGlassData | null = null): void {
    this.notBuilt('displayView');
  }

  /** Shows which hole is chosen. */
  clickChoose(view: object | null): void {
    this.notBuilt('clickChoose');
  }

  findHoleView(hole: PartGlassHoleData): object | null {
    return this.notBuilt('findHoleView', null);
  }

  /** The holes of each glass in the leaf. */
  findGlassHole(leaf: PartLeafData): PartGlassHoleData[][] {
    return this.notBuilt('findGlassHole', []);
  }

  /** Whether a hole with these values would lie outside of what it is measured in. */
  checkOutside(hole: PartGlassHoleData, values: Partial<PartGlassHoleData>): boolean {
    return this.notBuilt('checkOutside', false);
  }

  /** The distances by which a row of the panel places its hole, in mm. */
  getPositionParam(row: {
    readonly position: string;
    readonly x: number;
    readonly y: number;
  }): Partial<Record<'left' | 'right' | 'top' | 'bottom', number>> {
    return this.notBuilt('getPositionParam', {});
  }
}
