import type { Container, FederatedPointerEvent } from 'pixi.js';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { CTTextField } from '../canvas/CTTextField';
import { H5Sprite } from '../canvas/H5Sprite';
import { LeafContent } from '../leaves/LeafContent';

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
    this.addChild(this.interact, this.content, this.assist, this.coord);
    for (const click of ['click', 'tap'])
      this.on(click, ({ target }: FederatedPointerEvent) => this.logics.select.click(target));
  }

  play(leaf: PartLeafData): void {
    this.takeApart(leaf);
    for (const fan of this.fans) {
      const view = fan.view as unknown as Container | null;
      if (view) this.content.addChild(view).position.copyFrom(this.placeOf(fan));
    }
    this.showAreas();
    const { width, height } = this.reached;
    this.size = { width: Math.max(width, LEAST_WIDTH), height: Math.max(height, LEAST_HEIGHT) };
  }

  /** How far the sashes reach, with a margin. */
  get reached(): { width: number; height: number } {
    const { gap, leaf, padding } = this;
    const { x, y } = this.placeOf({ split: (leaf?.numSplits ?? 0) + 1, track: 0 });
    return { width: x - gap + padding, height: y - gap + padding };
  }

  /** Lets the areas that are pointed at follow the mullions inside the sashes. */
  showAreas(): void {
    const shown = new Map(
      this.fans.flatMap((fan) => areasOf(fan.areaStickFan).map((area) => [area.view, fan] as const)),
    );
    for (const old of Array.from(this.interact.children)) if (!shown.has(old)) this.logics.stickFan.removeArea(old);
    for (const [view, fan] of shown) {
      if (!view) continue;
      this.logics.stickFan.addArea(view);
      (view as Container).position.copyFrom(this.placeOf(fan));
      (view as Partial<{ update(): void }>).update?.();
    }
  }

  /** The upper left corner of a sash. */
  placeOf({ split, track }: Pick<PartFanData, 'split' | 'track'>): PointLike {
    const { fans, gap, leaf, padding } = this;
    const widthAt = (place: number): number =>
      Math.max(0, ...fans.filter((fan) => fan.split === place).map(({ width }) => width));
    let x = padding;
    for (let place = 1; place < split; place++) x += widthAt(place) + gap;
    return { x, y: padding + ((leaf?.numTracks ?? 0) - track) * ((leaf?.height ?? 0) + gap) };
  }

  stop(): void {
    const { leaf } = this;
    if (!leaf) return;
    this.putBack(leaf);
    this.interact.removeChildren();
    this.fans = [];
  }
}

/** The whole area, and the panes that divide it, which lie over it. */
function areasOf(area: AreaData | null): AreaData[] {
  return area ? [area, ...(area.children ?? [])] : [];
}
