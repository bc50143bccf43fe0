import { KXObject } from '../core/KXObject';
import { ReferLogics } from '../registries/ReferLogics';
import { ReferViews } from '../registries/ReferViews';
import { DWConfig } from '../session/DWConfig';

/** Base of the editor's controllers. */
export class DWLogic extends KXObject {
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
