import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { D3MatBaseLogic, pictureOf } from './D3MatBaseLogic';

/** 3D surfaces of insect screens. */
export class D3MatYarnLogic extends D3MatBaseLogic {
  getMaterial(id: string): D3MatData {
    const common = { type: 'screen', prefix: 'IYA_' } as const;
    const yarn = this.config.profile.yarns.get(id);
    const picture = pictureOf(yarn);
    if (yarn && picture)
      return this.share(id, () => this.make({ ...common, id, picture, extension: D3Util.getExtension1(yarn.source) }))!;
    const plain = { ...common, id: 'defaultYarn', picture: this.basePicture('yarn'), extension: '.png' };
    return this.share(plain.id, () => this.make(plain))!;
  }
}
