import { assign } from '@edit/framework/records/assign';
import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { D3MatBaseLogic, pictureOf } from './D3MatBaseLogic';

/** Of glass that the catalog doesn't have. */
const USUAL = { lucency: 0.95, reflect: 0.06, colorDepth: 1 } as const;

/** 3D surfaces of panes. */
export class D3MatGlassLogic extends D3MatBaseLogic {
  getMaterial(id: string): D3MatData {
    const common = { type: 'glass', prefix: 'IGL_' } as const;
    const glass = this.config.profile.glasses.get(id);
    const picture = pictureOf(glass);
    if (glass && picture) {
      const { colorDepth, lucency, reflect, source } = glass;
      const extension = D3Util.getExtension1(source);
      const make = (): D3MatData =>
        assign(this.make({ ...common, id, picture, extension }), { lucency, reflect, colorDepth });
      return this.share(id, make)!;
    }
    const plain = { ...common, id: 'defaultGlass', picture: this.basePicture('glass'), extension: '.png' };
    return this.share(plain.id, () => assign(this.make(plain), USUAL))!;
  }
}
