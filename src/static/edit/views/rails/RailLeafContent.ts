/*
 * Lines up the glazed and the screen sash of a leaf in one row, with captions beneath, and hands
 * them back afterwards. play takes the leaf apart, places its sashes and tells the panel; stop
 * undoes this and has to follow before the leaf is drawn in its plan again. In between, the list
 * of fans holds the sashes on show, and their views are in rail mode, which moves the heights of
 * panes beside the sash. update redraws these sashes.
 */
import type { Container, FederatedPointerEvent } from 'pixi.js';
import { FanType } from '@edit/codes/FanType';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { assign } from '@edit/framework/records/assign';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { H5Sprite } from '../canvas/H5Sprite';
import { LeafContent } from '../leaves/LeafContent';
import type { PartFanView2D } from '../leaves/PartFanView2D';
import { Drag, type Press } from '../pointer/Drag';
import { LabelLayer } from '../sketch/LabelLayer';

/** What the panel beside the drawing shows of the sashes. */
interface FillRailPanel {
  /**
   * Called with a leaf when its sashes are shown, and without arguments to empty the panel.
   */
  resetView?(leaf?: PartLeafData, glass?: PartFanData, screen?: PartFanData): void;
}

/**
 * The area that can be pressed is at least this wide and high, however small the sashes are.
 */
const LEAST_WIDTH = 10000;
const LEAST_HEIGHT = 5000;

/** The glazed and the screen sash of a leaf side by side, for choosing their panes. */
export class RailLeafContent extends LeafContent {
  /** Between the two sashes. */
  readonly gap = 500;
  readonly container = new H5Sprite();
  /** Two captions below each sash, which keep their size on the screen. */
  readonly texts = new LabelLayer();
  /** The sashes without their captions. */
  readonly shown = new Rectangle();

  constructor() {
    super();
    // Later ones lie on top: captions over the sashes, the assist layer over both.
    this.container.addChild(this.content, this.texts, this.assist);
    this.addChild(this.container);
  }

  get contentWidth(): number {
    return this.width - 2 * this.padding;
  }

  get contentHeight(): number {
    return this.height - 2 * this.padding;
  }

  get property(): FillRailPanel | undefined {
    return this.views.rail?.getPropertyFillRail() as FillRailPanel | undefined;
  }

  /**
   * Has to stand beside the setter: with the setter alone overridden, reading would give
   * undefined.
   */
  override get inverseScale(): number {
    return super.inverseScale;
  }

  override set inverseScale(value: number) {
    super.inverseScale = value;
    this.texts.inverseScale = value;
  }

  play(leaf: PartLeafData): void {
    this.config.shortcutDisplay = false;
    this.takeApart(leaf);
    // Lower types come first, so if a leaf has both glazed types, find below takes the lower one.
    this.fans.sort((a, b) => a.type - b.type);
    this.setRailMode(true);
    const glass = this.fans.find(({ type }) => type === FanType.BRIGHT || type === FanType.GLASS);
    const screen = this.fans.find(({ type }) => type === FanType.YARN);

    // Each child is a group of two captions, which are destroyed along with it.
    for (const text of this.texts.removeChildren()) text.destroy({ children: true });
    let x = 0;
    // A sash that is missing takes no room. With 1200 and 800 wide ones, they stand at 0 and 1700,
    // and x ends at 3000; less the last gap, the row is 2500 wide.
    for (const fan of [glass, screen]) if (fan) x += this.showSash(fan, x) + this.gap;
    this.layOut(x - this.gap, leaf.height);
    this.property?.resetView?.(leaf, glass, screen);
    this.update();
  }

  stop(): void {
    const { leaf } = this;
    this.property?.resetView?.();
    this.config.shortcutDisplay = true;
    // Panel and shortcuts are reset even if no leaf was shown.
    if (!leaf) return;
    this.putBack(leaf);
    this.setRailMode(false);
    this.update();
    // Emptied last, since leaving rail mode and the redraw both go through this list.
    this.fans = [];
  }

  update(): void {
    for (const fan of this.fans) (fan.view as PartFanView2D | null)?.update();
    if (this.fans.some(({ fillRails }) => fillRails?.length)) this.logics.text.update();
  }

  /** The whole content can be pressed. */
  private layOut(width: number, height: number): void {
    // Sashes 3000 wide get (10000 - 3000) / 2 = 3500 on each side; those wider than the least
    // width get just the padding.
    const marginX = Math.max((Math.max(width, LEAST_WIDTH) - width) / 2, this.padding);
    const marginY = Math.max((Math.max(height, LEAST_HEIGHT) - height) / 2, this.padding);
    this.container.position.set(marginX, marginY);
    assign(this.shown, { x: marginX, y: marginY, width, height });
    this.size = { width: width + 2 * marginX, height: height + 2 * marginY };
    // Invisible, yet a filled shape still takes the pointer.
    this.clear().rect(0, 0, this.width, this.height).fill({ color: 0xffffff, alpha: 0 });
  }

  private setRailMode(on: boolean): void {
    for (const { view } of this.fans) if (view) (view as PartFanView2D).railMode = on;
  }

  /** @returns the width of the sash */
  private showSash(fan: PartFanData, x: number): number {
    const { width, height, bale, label, track, split } = fan;
    const view = fan.view as unknown as Container | null;
    // Adding the view here takes it out of its former parent.
    if (view) this.content.addChild(view).position.set(x, 0);
    const captions = this.texts.addChild(new H5Sprite());
    // The captions' places count from the middle of the sash's lower edge.
    captions.position.set(x + width / 2, height);
    const name = captions.addChild(this.getText(`${bale}，${label}`));
    name.y = this.padding;
    const place = captions.addChild(this.getText(`${track}轨道，${split}分隔`));
    place.y = name.y + name.height + this.padding;
    return width;
  }

  getText(text: string): CTTextField {
    const caption = assign(new CTTextField(), {
      verticalAlign: 'top',
      size: 100,
      font: '宋体',
      textColor: 0xff0000,
      text,
      mouseEnabled: true,
      buttonMode: true,
    });
    caption.on('pointerdown', (event: FederatedPointerEvent) => this.dragCaption(caption, event));
    return caption;
  }

  /** Captions stay where they are put until the sash is shown anew. */
  private dragCaption(caption: CTTextField, press: Press): void {
    const { width, height } = this;
    const { x, y } = caption;
    Drag.start(press, {
      views: [caption],
      space: caption.parent!,
      // Gives the way that is left after clamping, not the place: from x = 200, a pull of 10300 in
      // a content 10000 wide ends at 10000, so the way is 9800.
      way: (by) => ({
        x: MathUtil.clamp(x + by.x, -width, width) - x,
        y: MathUtil.clamp(y + by.y, -height, height) - y,
      }),
      // Added to the place the caption had when it was pressed, as x and y were read before the
      // drag.
      drop: (way) => caption.position.set(x + way.x, y + way.y),
    });
  }

  part_clickHandler({ target }: { readonly target: object }): void {
    this.logics.select.click(target);
  }
}
