import { CanvasTexture, type MeshStandardMaterial, RepeatWrapping, SRGBColorSpace, type Texture } from 'three';
import type { NamedCanvas } from '../D3MatData';
import type { D3SceneData } from '../D3SceneData';
import { D3Util } from '../geometry/D3Util';
import { createMaterial } from '../surfaces/dressMaterial';
import type { SurfaceType } from '../surfaces/SurfaceType';

type Pictures = Readonly<Record<keyof NonNullable<D3SceneData['baseTextures']>, HTMLImageElement>>;

/** How much a pane hides of what stands behind it. */
const CLEAR = 0.3;

/** Makes surfaces of pictures, with those that every 3D view has from the start. */
export class SurfaceKit {
  /** The fine grain that painted metal and walls share; a published model takes its picture along. */
  readonly normal: Texture;
  readonly normalImage: NamedCanvas;

  constructor(readonly pictures: Pictures) {
    this.normalImage = this.copy(pictures.normal);
    this.normalImage.websrc = `${D3Util.generate('INO_')}.jpg`;
    this.normal = this.createTexture(this.normalImage, { isRepeated: true, isColour: false });
  }

  static async load(addresses: NonNullable<D3SceneData['baseTextures']>): Promise<SurfaceKit> {
    const entries = Object.entries(addresses).map(async ([name, address]) => {
      const image = new Image();
      image.src = address;
      await image.decode();
      return [name, image] as const;
    });
    return new SurfaceKit(Object.fromEntries(await Promise.all(entries)) as Pictures);
  }

  /** At its natural size. */
  copy(picture: CanvasImageSource): NamedCanvas {
    const canvas = document.createElement('canvas');
    const { naturalWidth, naturalHeight, width, height } = picture as HTMLImageElement;
    canvas.width = naturalWidth || Number(width);
    canvas.height = naturalHeight || Number(height);
    // Kept in the page's own memory: to fetch its pixels from a graphics card takes longer than all the rest.
    canvas.getContext('2d', { willReadFrequently: true })!.drawImage(picture, 0, 0);
    return canvas;
  }

  createTexture(canvas: HTMLCanvasElement, { isRepeated = false, isColour = true } = {}): Texture {
    const texture = new CanvasTexture(canvas);
    texture.flipY = false; // places on it are counted from the top, as in a published model
    if (isRepeated) texture.wrapS = texture.wrapT = RepeatWrapping;
    if (isColour) texture.colorSpace = SRGBColorSpace;
    // Wood and mesh stay calm on bars that are seen at an angle.
    texture.anisotropy = 8;
    return texture;
  }

  createMaterial(type: SurfaceType, map: Texture, hasGrain: boolean): MeshStandardMaterial {
    const material = createMaterial(type, { map, normalMap: hasGrain ? this.normal : null });
    // Catalogs show glass as a picture of a pane, which nothing shines through.
    if (type === 'glass' && isOpaque(map.image as HTMLCanvasElement)) material.opacity = CLEAR;
    return material;
  }
}

function isOpaque(picture: HTMLCanvasElement): boolean {
  const { height, width } = picture;
  const middle = picture.getContext('2d')!.getImageData(width >> 1, height >> 1, 1, 1);
  return middle.data[3] === 255;
}
