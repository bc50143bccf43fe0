import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { H5Sprite } from './H5Sprite';

/** Base of the design's views, rulers and handles. */
export class DWSprite extends H5Sprite {
  /** Names of the interfaces it has, see `TypeUtil`. */
  readonly discriminator: readonly string[] = [];

  get logics(): ReferLogics {
    return ReferLogics.instance;
  }

  get views(): ReferViews {
    return ReferViews.instance;
  }

  get config(): DWConfig {
    return DWConfig.instance;
  }

  /** The root of all that is shown. */
  get stage(): H5Sprite {
    return DWConfig.instance.stage as H5Sprite;
  }
}
