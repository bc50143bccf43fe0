import { type Material, type Texture, TextureLoader } from 'three';
import { previewBus } from '../PreviewEventBus';

type Textured = Material & { map: Texture };

/** Clearer texels of a texture are holes. */
const ALPHA_TEST = 0.2;

const addressOf = ({ image, userData }: Texture): string =>
  String(userData.address ?? (image as HTMLImageElement | null)?.src ?? '');

/** The textured materials of the model, by what the names of their textures say they are for. */
export class MaterialMaps {
  /** Profiles of all sides, and the room around them. */
  all: Textured[] = [];
  /** Profiles of side A. */
  main: Textured[] = [];
  /** Of side B. */
  sub: Textured[] = [];
  isSingleColor = true;
  isRoom = false;

  /** @param changed called when a new picture can be seen */
  constructor(private readonly changed: () => void) {
    previewBus.on('colorMap', (isSingle) => (this.isSingleColor = isSingle));
  }

  initMap(materials: readonly Textured[]): void {
    for (const material of materials) {
      const address = addressOf(material.map);
      if (address.includes('/dif_')) this.isRoom = true;
      if (/\/(dif|IPR)_/.test(address)) this.all.push(material);
      if (address.includes('/IPR_A_')) this.main.push(material);
      else if (address.includes('/IPR_B_')) this.sub.push(material);
      material.transparent = true;
      material.alphaTest = ALPHA_TEST;
    }
  }

  /** Gives a material another picture, laid on like the one before, which is seen until it has come. */
  resetMap(material: Textured, url: string): void {
    const before = material.map;
    material.userData.wanted = url;
    new TextureLoader().setCrossOrigin('anonymous').load(url, (texture) => {
      // Another one has been chosen since, or the model is gone.
      if (material.userData.wanted !== url || !this.all.includes(material)) return texture.dispose();
      texture.userData.address = url;
      texture.wrapS = before.wrapS;
      texture.wrapT = before.wrapT;
      texture.repeat.copy(before.repeat);
      texture.flipY = before.flipY;
      texture.colorSpace = before.colorSpace;
      before.dispose();
      material.map = texture;
      material.needsUpdate = true;
      this.changed();
    });
  }

  /** @param sub the other side of a model with two colours */
  changeMap(url: string, sub: boolean): void {
    const wearers = this.isSingleColor ? this.all : sub ? this.sub : this.main;
    for (const material of wearers) this.resetMap(material, url);
  }

  /** Forgets the model: its materials are gone. */
  free(): void {
    this.all = [];
    this.main = [];
    this.sub = [];
    this.isRoom = false;
  }
}
