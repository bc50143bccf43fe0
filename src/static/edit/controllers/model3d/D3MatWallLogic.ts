import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3MatBaseLogic } from './D3MatBaseLogic';

/** The 3D surface of walls. */
export class D3MatWallLogic extends D3MatBaseLogic {
  /** @param _id there is one for all */
  getMaterial(_id: string): D3MatData {
    const wall = { type: 'wall', id: '0', prefix: 'IWA_', extension: '.jpg', isRepeated: true } as const;
    return this.share(wall.id, () => this.make({ ...wall, picture: this.basePicture('wall') }))!;
  }
}
