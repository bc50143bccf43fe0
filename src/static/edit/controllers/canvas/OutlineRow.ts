import type { OutLineData } from '@edit/document/walls/OutLineData';
import type { WallHoleData } from '@edit/document/walls/WallHoleData';
import { assign } from '@edit/framework/records/assign';
import { createView } from '@edit/framework/registries/createView';
import type { CanvasLayer } from '@edit/framework/registries/SketchCanvas';
import { DesignConsts } from '@edit/framework/session/DesignConsts';

const { SKETCH_W, SKETCH_H, HALF_SKETCH_W, HALF_SKETCH_H, THICKNESS_SECTION_CORNER } = DesignConsts;

/** Where measured outlines stand on the sketch, in mm: in a row, with a strip of wall between two of them. */
export class OutlineRow {
  /** Of each outline, how far it is moved right. */
  readonly shifts: number[] = [];
  /** Of all of them, so that the main one lies around the middle of the sketch. */
  readonly x: number;
  readonly y: number;
  /** From measured coordinates to those of the sketch. */
  readonly offsetX: number;

  constructor(readonly outlines: readonly OutLineData[]) {
    let next = 0;
    for (const { width } of outlines) {
      this.shifts.push(next);
      next += width + THICKNESS_SECTION_CORNER;
    }
    const place = outlines.findIndex(({ index }) => index === 0);
    const main = outlines[place];
    const lefts = outlines.map(({ left }, i) => left + this.shifts[i]!);
    const rights = outlines.map(({ right }, i) => right + this.shifts[i]!);
    const width = Math.max(...rights) - Math.min(...lefts);
    const height = Math.max(...outlines.map(({ bottom }) => bottom)) - Math.min(...outlines.map(({ top }) => top));
    this.x = main ? (SKETCH_W - width) / 2 - main.left : HALF_SKETCH_W;
    this.y = main ? (SKETCH_H - height) / 2 - main.top : HALF_SKETCH_H;
    this.offsetX = this.x + (this.shifts[place] ?? 0);
  }

  show(layer: CanvasLayer & { x: number; y: number }): void {
    this.outlines.forEach((outline, i) => {
      const x = this.shifts[i]!;
      if (i) drawOutlineCorner(layer, x - THICKNESS_SECTION_CORNER, this.outlines[i - 1]!.height);
      outline.view = showSite(layer, 'OutLineView', outline, x);
    });
    layer.x = this.x;
    layer.y = this.y;
  }
}

/** The strip of wall between two outlines. */
function drawOutlineCorner(layer: CanvasLayer, x: number, height: number): void {
  const strip = createView('OutLineCornerView', height);
  if (strip) layer.addChild(assign(strip, { x }));
}

/** Draws a record of the site. */
export function showSite(
  layer: CanvasLayer,
  viewName: 'OutLineView' | 'WallHoleView',
  data: OutLineData | WallHoleData,
  x = 0,
): object | null {
  const view = createView(viewName);
  if (!view) return null;
  assign(view, { data, x });
  view.draw();
  layer.addChild(view);
  return view;
}
