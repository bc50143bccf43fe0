import { type GlTextureSystem, Rectangle, Texture, TextureSource } from 'pixi.js';

/** Of a sheet, in pixels. */
const SIDE = 1024;
/** Between two pictures, so that neither shows at the edge of the other. */
const GAP = 1;
/** Larger pictures have a texture of their own. */
const LARGEST = SIDE / 4;

interface Place {
  readonly sheet: TextureSource<Upload>;
  readonly x: number;
  readonly y: number;
}

/** A picture on its way to its place. */
interface Upload extends Omit<Place, 'sheet'> {
  readonly picture: HTMLCanvasElement;
}

/** Places of one height, side by side. */
interface Row {
  readonly sheet: TextureSource<Upload>;
  readonly y: number;
  right: number;
}

/** Textures that hold the pictures of many texts. */
export class TextSheets {
  private readonly places = new Map<Texture, { readonly place: Place; readonly alike: Place[] }>();
  /** By the size of their pictures, which come in few sizes. */
  private readonly idle = new Map<string, Place[]>();
  private readonly rows = new Map<number, Row>();
  private sheet: TextureSource<Upload> | null = null;
  private bottom = 0;

  constructor(private readonly card: GlTextureSystem) {
    const { _uploads: ways } = card as unknown as { _uploads: Record<string, { upload: typeof copyPicture }> };
    ways.sheet = { upload: copyPicture };
  }

  /**
   * @param width of what is drawn on the picture, from its upper left corner, in pixels
   * @param resolution pixels in one unit of the texture
   * @returns null for a picture that is too large
   */
  add(picture: HTMLCanvasElement, width: number, height: number, resolution: number): Texture | null {
    if (Math.max(picture.width, picture.height) > LARGEST) return null;
    const size = `${picture.width} ${picture.height}`;
    const alike = this.idle.get(size) ?? [];
    this.idle.set(size, alike);
    const place = alike.pop() ?? this.addPlace(picture);
    const { sheet, x, y } = place;
    sheet.resource = { picture, x, y };
    this.card.initSource(sheet);
    sheet.emit('update', sheet);
    const texture = new Texture({
      source: sheet,
      frame: new Rectangle(x, y, width, height),
      orig: new Rectangle(0, 0, width / resolution, height / resolution),
    });
    this.places.set(texture, { place, alike });
    return texture;
  }

  private addPlace({ height, width }: HTMLCanvasElement): Place {
    let row = this.rows.get(height);
    if (!row || row.right + width > SIDE) this.rows.set(height, (row = this.addRow(height)));
    const { right: x, sheet, y } = row;
    row.right += width + GAP;
    return { sheet, x, y };
  }

  private addRow(height: number): Row {
    if (!this.sheet || this.bottom + height > SIDE) {
      const look = { width: SIDE, height: SIDE, alphaMode: 'premultiply-alpha-on-upload' } as const;
      this.sheet = new TextureSource<Upload>({ ...look, autoGarbageCollect: false });
      this.sheet.uploadMethodId = 'sheet';
      this.bottom = 0;
    }
    const y = this.bottom;
    this.bottom += height + GAP;
    return { sheet: this.sheet, y, right: 0 };
  }

  /** @returns whether it was here */
  remove(texture: Texture): boolean {
    const found = this.places.get(texture);
    if (!found) return false;
    found.alike.push(found.place);
    this.places.delete(texture);
    texture.destroy();
    return true;
  }
}

/** The first one on a sheet has the graphics card make room for all of it. */
function copyPicture(
  { resource: { picture, x, y } }: TextureSource<Upload>,
  room: {
    readonly target: number;
    readonly internalFormat: number;
    readonly format: number;
    readonly type: number;
    width: number;
  },
  gl: WebGL2RenderingContext,
): void {
  const { target, internalFormat, format, type } = room;
  if (room.width !== SIDE) gl.texImage2D(target, 0, internalFormat, SIDE, SIDE, 0, format, type, null);
  room.width = SIDE;
  gl.texSubImage2D(target, 0, x, y, format, type, picture);
}
