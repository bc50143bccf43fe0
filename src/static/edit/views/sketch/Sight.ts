import type { Container, Matrix, Renderer } from 'pixi.js';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTLabel } from '../canvas/CTLabel';
import type { H5Sprite } from '../canvas/H5Sprite';

/** How far texts and marks stand out of the place of their view, in mm. */
const BEYOND = 500;
/** Share of the window that is drawn beside it on each side, so that small moves bring up nothing new. */
const SPARE = 0.1;
/** When the window gets smaller than this share of what is drawn, the rest is left out again. */
const LEAST = 0.2;

/** Where a view stands on the sketch, in mm; one without a place is always drawn. */
type Place = Pick<RectangleLike, 'left' | 'top' | 'right' | 'bottom'> | null;

/**
 * Leaves out of the drawing what lies outside of the window: a repaint costs what can be seen, not what the plan holds.
 * Pictures show everything.
 */
export class Sight {
  private readonly layers: [layer: H5Sprite, placeOf: (view: any) => Place][] = []; // each knows its own views
  private drawn: Rectangle | null = null;

  constructor(private readonly sketch: Container) {}

  /** @param tells whether views that come to another place are moved or drawn anew themselves */
  watch<T>(layer: H5Sprite, placeOf: (view: T) => Place, tells = true): void {
    this.layers.push([layer, placeOf]);
    layer.on('childRemoved', (view) => show(view, true)); // it may be shown elsewhere
    if (!tells) return;
    const changed = (layer.changed = new Set());
    layer.on('childAdded', (view) => changed.add(view));
    layer.on('childRemoved', (view) => changed.delete(view));
  }

  /** Before each painting. @returns whether something else has come into sight */
  look({ renderTarget, screen }: Renderer): boolean {
    const { drawn } = this;
    if (!renderTarget.renderingToScreen) this.drawn = null;
    else {
      const window = areaOf(screen, this.sketch.getGlobalTransform());
      if (!this.drawn || !isCovered(window, this.drawn))
        this.drawn = around(window, SPARE * window.width, SPARE * window.height);
    }
    const shown = this.drawn && around(this.drawn, BEYOND, BEYOND);
    for (const [layer, placeOf] of this.layers) {
      for (const view of (drawn === this.drawn && layer.changed) || layer.children) {
        const place = shown && placeOf(view);
        show(view, !place || !isBeside(place, shown!));
      }
      layer.changed?.clear();
    }
    return drawn !== this.drawn;
  }

  /** Until the next painting of the window. */
  showAll(): void {
    this.drawn = null;
    for (const [layer] of this.layers) for (const view of layer.children) show(view, true);
  }
}

function show(view: Container, shown: boolean): void {
  if (view.culled !== shown) return;
  view.culled = !shown;
  CTLabel.watch(view, shown);
}

/** What the screen shows of an object that isn't turned. */
const areaOf = ({ width, height }: { width: number; height: number }, { a, d, tx, ty }: Matrix): Rectangle =>
  new Rectangle(-tx / a, -ty / d, width / a, height / d);

const around = ({ x, y, width, height }: Rectangle, dx: number, dy: number): Rectangle =>
  new Rectangle(x - dx, y - dy, width + 2 * dx, height + 2 * dy);

const isCovered = (window: Rectangle, drawn: Rectangle): boolean =>
  window.left >= drawn.left &&
  window.right <= drawn.right &&
  window.top >= drawn.top &&
  window.bottom <= drawn.bottom &&
  window.width > LEAST * drawn.width;

/** A place that no number tells isn't. */
const isBeside = (place: NonNullable<Place>, { left, top, right, bottom }: Rectangle): boolean =>
  place.left > right || place.right < left || place.top > bottom || place.bottom < top;
