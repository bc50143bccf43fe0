import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Surface } from './Surface';

/** A plain display object that knows the editor. */
export class DWNavigatorContent extends Surface {
  get logics(): ReferLogics {
    return ReferLogics.instance;
  }

  get views(): ReferViews {
    return ReferViews.instance;
  }

  get config(): DWConfig {
    return DWConfig.instance;
  }
}
