import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { D3MatBaseLogic, pictureOf } from './D3MatBaseLogic';

/** Colour of window sills. */
const SILL = '9999999999999999990';

/** 3D surfaces of profiles: one for each colour and face. */
export class D3MatProfileLogic extends D3MatBaseLogic {
  /** @param side "a" to "d"; there is nothing for others */
  getMaterial(id: string, side: string): D3MatData | null {
    const common = { type: 'profile', isRepeated: true } as const;
    if (id === SILL) {
      const sill = { ...common, id, prefix: 'IWS_A_', picture: this.basePicture('sill'), extension: '.jpg' };
      return this.share(id, () => this.make({ ...sill, type: 'sill' }));
    }
    if (!/^[a-d]$/.test(side)) return null;
    const prefix = `IPR_${side.toUpperCase()}_`;
    const colour = this.config.material.list.get(id);
    const picture = pictureOf(colour);
    if (colour && picture) {
      const extension = D3Util.getExtension1(colour.diffuse);
      return this.share(`${side} ${id}`, () => this.make({ ...common, id, prefix, picture, extension }));
    }
    const plain = { ...common, id: `default_${side}`, prefix, picture: this.basePicture('profile'), extension: '.jpg' };
    return this.share(plain.id, () => this.make(plain));
  }
}
