import type { Texture } from 'pixi.js';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { H5Shape } from '../canvas/H5Shape';
import { fillPicture } from '../parts/catalogPictures';
import { PartParentVew2D } from '../parts/PartParentVew2D';
import { drawPicture } from './drawPicture';

/** The number of a processing that stands for none. */
const PLAIN = '000';
/** About the colour of most glass, until its picture has come. */
const GLASS = 0xdceaf0;

interface Glazed {
  readonly layers: PartGlassData['layers'];
  readonly technics: PartGlassData['technics'];
}

/** A glass, with the pictures of its first pane and of its processing. */
export class PartGlassView2D extends PartParentVew2D<PartGlassData> {
  readonly glassCover = new H5Shape();
  readonly technicsCover = new H5Shape();

  constructor(part: PartGlassData | null = null) {
    super(part);
    this.mouseChildren = false;
    this.addChildAt(this.technicsCover, 0);
    this.addChildAt(this.glassCover, 0);
  }

  get glass(): PartGlassData {
    return this.data!;
  }

  override update(): void {
    const { glass } = this;
    const whole = !this.parts.length;
    // A divided glass shows its pieces, and rails the panes between them.
    const points = glass.visible && whole && glass.fan && !glass.fan.rail ? glass.shapePoints : null;
    if (!points) this.partClear();
    else {
      this.showPicture(this.glassCover, this.lineMode < 2 ? glassPicture(glass) : null, points);
      this.showPicture(this.technicsCover, technicsPicture(glass), points);
      this.drawOutline(points);
    }
    if (glass.visible && !whole) this.updateChildren();
  }

  private showPicture(cover: H5Shape, picture: Texture | null | undefined, points: readonly PointLike[]): void {
    if (picture) cover.redraw(points, [picture], () => drawPicture(cover, picture, points));
    else if (picture === undefined) cover.redraw(points, [], () => cover.poly([...points]).fill(GLASS));
    else cover.clear();
  }

  private drawOutline(points: readonly PointLike[]): void {
    const { shape, selected, borderColor, borderThickness } = this;
    shape.redrawOutline(points, [selected], () => {
      if (selected) shape.stroke({ width: borderThickness, color: borderColor });
      else shape.hairline(borderColor); // on the line of the bars around it
    });
  }

  override partClear(): void {
    super.partClear();
    this.glassCover.clear();
    this.technicsCover.clear();
  }

  override get borderThickness(): number {
    return 48;
  }
}

export const glassPicture = ({ layers }: Glazed) => fillPicture(layers?.[0]?.profile);

export const technicsPicture = ({ technics }: Glazed) =>
  technics && technics.number !== PLAIN ? fillPicture(technics) : null;
