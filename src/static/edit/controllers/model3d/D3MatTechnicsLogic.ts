import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { D3MatBaseLogic, pictureOf } from './D3MatBaseLogic';

/** 3D surfaces of what is printed or cut on glass. */
export class D3MatTechnicsLogic extends D3MatBaseLogic {
  /** None without a picture. */
  getMaterial(id: string): D3MatData | null {
    const technics = this.config.profile.technics.get(id);
    const picture = pictureOf(technics);
    if (!technics || !picture) return null;
    const extension = D3Util.getExtension1(technics.source);
    return this.share(id, () =>
      this.make({ type: 'technics', prefix: 'ITE_', id, picture, extension, hasGrain: technics.reflect }),
    );
  }
}
