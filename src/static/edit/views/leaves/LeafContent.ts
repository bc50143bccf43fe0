import type { Container } from 'pixi.js';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { LeafBuildUtil } from '@edit/document/leaves/LeafBuildUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { InSash } from '@edit/document/parts/family';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { DWSprite } from '../canvas/DWSprite';
import { H5Sprite } from '../canvas/H5Sprite';
import { ZoomLayer } from '../sketch/ZoomLayer';
import type { PartLeafView2D } from './PartLeafView2D';

/**
 * A leaf with its sashes taken apart. Their views come from the sketch and go back there; in between the leaf is in
 * coordinates of its own: nobody may save or calculate the plan.
 */
export abstract class LeafContent extends DWSprite {
  readonly padding = 50;
  readonly content = new ZoomLayer();
  readonly assist = new H5Sprite();
  fans: PartFanData[] = [];
  protected leaf: PartLeafData | null = null;
  /** The leaf and all in it. An undo may take them out of the plan, and then they don't find each other any more. */
  private apart: readonly object[] = [];
  protected size = { width: 0, height: 0 };

  constructor() {
    super();
    this.mouseEnabled = true;
    this.assist.visible = false;
  }

  get data(): PartLeafData | null {
    return this.leaf;
  }

  /** Whatever is drawn on it. */
  override get width(): number {
    return this.size.width;
  }

  override set width(_value: number) {}

  override get height(): number {
    return this.size.height;
  }

  override set height(_value: number) {}

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.content.inverseScale;
  }

  set inverseScale(value: number) {
    this.content.inverseScale = value;
  }

  protected takeApart(leaf: PartLeafData): void {
    this.leaf = leaf;
    leaf.offsetInStickFan = true;
    this.fans = PartUtil.retrieveFansByLeaf(leaf);
    for (const fan of this.fans) this.provideArea(fan);
    const areas = this.fans.map(({ areaStickFan }) => areaStickFan as AreaStickFanData);
    for (const area of areas) area.offsetInStickFan = true;
    this.apart = [leaf, ...areas].flatMap(allIn);
  }

  /** Plans of earlier editors may have none to divide the fill of a sash by. */
  private provideArea(fan: PartFanData): void {
    if (fan.areaStickFan) return;
    LeafBuildUtil.addStickFanArea(fan);
    AreaUtil.registData(fan.areaStickFan!, { vertices: false });
    this.logics.project.invalidateSave();
  }

  protected putBack(leaf: PartLeafData): void {
    this.leaf = null;
    for (const each of this.apart) if ('offsetInStickFan' in each) (each as InSash).offsetInStickFan = false;
    for (const fan of this.fans) {
      const view = fan.view as unknown as Container;
      view.position.set(0, 0);
      (leaf.view as PartLeafView2D | null)?.h5addChild(view);
    }
  }
}

const allIn = (whole: { readonly children?: readonly object[] | null }): object[] => [
  whole,
  ...(whole.children ?? []).flatMap(allIn),
];
