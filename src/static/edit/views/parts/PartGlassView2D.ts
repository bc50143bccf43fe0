import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { H5Shape } from '../base/H5Shape';
import { drawPicture, loadedTexture } from './drawPicture';
import { PartParentVew2D } from './PartParentVew2D';

/** The number of a processing that stands for none. */
const PLAIN = '000';

interface Glazed {
  readonly layers: PartGlassData['layers'];
  readonly technics: PartGlassData['technics'];
}

/** A glass, with the pictures of its first pane and of its processing. */
export class PartGlassView2D extends PartParentVew2D {
  readonly glassCover = new H5Shape();
  readonly technicsCover = new H5Shape();

  constructor(part: PartGlassData | null = null) {
    super(part);
    this.mouseChildren = false;
    this.addChildAt(this.technicsCover, 0);
    this.addChildAt(this.glassCover, 0);
  }

  get glass(): PartGlassData {
    return this.data as PartGlassData;
  }

  override update(): void {
    this.partClear();
    const { glass } = this;
    if (!glass.visible) return;
    if (this.parts.length) return this.updateChildren();
    const points = glass.shapePoints;
    if (!points || !glass.fan || glass.fan.rail) return; // rails show the panes between them
    const picture = this.lineMode < 2 && glassPicture(glass);
    if (picture) drawPicture(this.glassCover, picture, points);
    const technics = technicsPicture(glass);
    if (technics) drawPicture(this.technicsCover, technics, points);
    this.outline(this.shape, points);
    if (this.selected) this.shape.stroke({ width: this.borderThickness, color: this.borderColor });
    else this.shape.hairline(this.borderColor); // it lies on the line of the bars around it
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

export const glassPicture = ({ layers }: Glazed) => loadedTexture(layers?.[0]?.profile?.diffuseData);

export const technicsPicture = ({ technics }: Glazed) =>
  technics && technics.number !== PLAIN ? loadedTexture(technics.diffuseData) : null;
