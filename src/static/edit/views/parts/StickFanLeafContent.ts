/*
 * Spreads the sashes of a leaf over a grid so that none covers another. `play` takes the leaf
 * apart, measures the columns and puts each sash's view and the views of its areas at the same
 * cell, in separate layers. `stop` undoes this and relies on the list of sashes kept since `play`.
 */
import type { Container, FederatedPointerEvent } from 'pixi.js';
import type { AreaStickFanData } from '@edit/document/graph/AreaStickFanData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { CTTextField } from '../base/CTTextField';
import { H5Sprite } from '../base/H5Sprite';
import { LeafContent } from './LeafContent';

const LEAST_WIDTH = 10100;
const LEAST_HEIGHT = 5100;

/** All sashes of a leaf in a grid: a column for each place on a track, a row for each track. */
export class StickFanLeafContent extends LeafContent {
  readonly gap = 30;
  readonly interact = new H5Sprite();
  readonly coord = new CTTextField();

  constructor() {
    super();
    this.coord.visible = false;
    this.addChild(this.content, this.interact, this.assist, this.coord);
    for (const click of ['click', 'tap'])
      this.on(click, ({ target }: FederatedPointerEvent) => this.logics.select.click(target));
  }

  play(leaf: PartLeafData): void {
    this.takeApart(leaf);
    // A column is as wide as its widest sash. Splits count from 1, the array from 0; the extra 0
    // gives an empty column no width instead of -Infinity.
    const widths = Array.from({ length: leaf.numSplits }, (_, i) =>
      Math.max(0, ...this.fans.filter(({ split }) => split === i + 1).map(({ width }) => width)),
    );
    // With widths of 800 and 900, split 2 starts at padding + 830 and split 3, one past the end,
    // at padding + 1760.
    const left = (split: number): number =>
      widths.slice(0, split - 1).reduce((sum, width) => sum + width + this.gap, this.padding);
    // The highest track is the top row: of 3 tracks, track 3 lies at the padding and track 1 two
    // rows lower.
    const top = (track: number): number => this.padding + (leaf.numTracks - track) * (leaf.height + this.gap);
    for (const fan of this.fans) {
      const view = fan.view as unknown as Container | null;
      if (view) this.content.addChild(view).position.set(left(fan.split), top(fan.track));
      for (const area of viewsOf(fan.areaStickFan)) {
        this.interact.addChild(area);
        area.position.set(left(fan.split), top(fan.track));
      }
      if (fan.areaStickFan) (fan.areaStickFan as AreaStickFanData).offsetInStickFan = true;
    }
    // One column past the last and row 0 give the far edges, each with one gap too many, which is
    // taken off before the closing padding is added.
    this.size = {
      width: Math.max(left(leaf.numSplits + 1) - this.gap + this.padding, LEAST_WIDTH),
      height: Math.max(top(0) - this.gap + this.padding, LEAST_HEIGHT),
    };
  }

  stop(): void {
    const { leaf } = this;
    // Stopping without a leaf does nothing.
    if (!leaf) return;
    this.putBack(leaf);
    this.interact.removeChildren();
    for (const fan of this.fans) if (fan.areaStickFan) (fan.areaStickFan as AreaStickFanData).offsetInStickFan = false;
    this.fans = [];
  }
}

/**
 * Lists an area's own view before those of its children, at any depth, so that children are added
 * later and lie above it.
 */
function viewsOf(area: AreaData | null): Container[] {
  if (!area) return [];
  return [...(area.view ? [area.view as Container] : []), ...(area.children ?? []).flatMap(viewsOf)];
}
