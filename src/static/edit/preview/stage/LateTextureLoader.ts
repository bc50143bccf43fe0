import { ImageLoader, Loader, type LoadingManager, Texture } from 'three';
import { surfaceTypeOf } from '@edit/model3d/surfaces/SurfaceType';

/** In milliseconds, before a picture that didn't come gets a second chance. */
const RETRY = 300;

/** Stands for a picture that isn't there yet. */
function placeholder(address: string): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 1;
  const context = canvas.getContext('2d')!;
  const isSolid = ['profile', 'sill', 'wall'].includes(surfaceTypeOf(address));
  context.fillStyle = isSolid ? '#d4d8dc' : 'rgb(212 220 226 / 30%)';
  context.fillRect(0, 0, 1, 1);
  return canvas;
}

/** Hands out textures before their pictures have come: a model can be seen as soon as its shape is known. */
export class LateTextureLoader extends Loader<Texture> {
  /** @param arrived called for every picture that changes what is seen */
  constructor(
    manager: LoadingManager,
    private readonly arrived: () => void,
  ) {
    super(manager);
  }

  override load(address: string, onLoad?: (texture: Texture) => void): Texture {
    const texture = new Texture(placeholder(address));
    texture.userData.address = address;
    texture.needsUpdate = true;
    onLoad?.(texture);
    this.fetchImage(texture, address);
    return texture;
  }

  private fetchImage(texture: Texture, address: string, isRetry = false): void {
    const loader = new ImageLoader(this.manager).setCrossOrigin(this.crossOrigin);
    loader.load(
      address,
      (image) => {
        texture.dispose(); // the new picture has another size
        texture.image = image;
        texture.needsUpdate = true;
        this.arrived();
      },
      undefined,
      () => {
        if (isRetry) console.warn(`贴图加载失败：${address}`);
        else setTimeout(() => this.fetchImage(texture, address, true), RETRY);
      },
    );
  }
}
