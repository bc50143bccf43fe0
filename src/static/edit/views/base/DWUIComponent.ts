import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { H5Sprite } from './H5Sprite';

/** Base of large components that are views of their own. */
export class DWUIComponent extends H5Sprite {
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
