import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { FillLoadBitmapCommand } from '@edit/server/materials/FillLoadBitmapCommand';
import { runLoads } from '@edit/server/runLoads';
import { D3MatBaseLogic, pictureOf } from './D3MatBaseLogic';

/** 3D surfaces of security mesh. */
export class D3MatGauzeLogic extends D3MatBaseLogic {
  /** None without a picture. */
  getMaterial(id: string): D3MatData | null {
    const gauze = this.config.profile.gauzes.get(id);
    const picture = pictureOf(gauze);
    if (!gauze || !picture) return null;
    const extension = D3Util.getExtension1(gauze.source);
    return this.share(id, () => this.make({ type: 'mesh', prefix: 'IGA_', id, picture, extension }));
  }

  /** Asks again for a picture that got lost. When it can't be had, the user is told why no mesh is seen. */
  async load(id: string): Promise<void> {
    const gauze = this.config.profile.gauzes.get(id);
    if (!gauze) return;
    await runLoads([new FillLoadBitmapCommand(gauze)]);
    if (!pictureOf(gauze)) CVPrompt.show(`防盗网：${gauze.label}，图片加载失败！`);
  }
}
